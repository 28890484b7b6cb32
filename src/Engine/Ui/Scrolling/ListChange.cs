namespace Korvex.Engine;

/// <summary>Why a list asks for item sizes.</summary>
public enum ListChange
{
    Reset,
    Insert,
    Remove,
}

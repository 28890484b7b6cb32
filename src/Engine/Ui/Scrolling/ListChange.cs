namespace Korvex.Engine.Ui;

/// <summary>Why a list asks for item sizes.</summary>
public enum ListChange
{
    Reset,
    Insert,
    Remove,
}

namespace Korvex.Engine.Ui;

/// <summary>The kind of change for which a list collects item sizes.</summary>
public enum ListChange
{
    Reset,
    Insert,
    Remove,
}

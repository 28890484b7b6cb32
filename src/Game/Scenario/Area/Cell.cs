namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>A cell of the buildable area by column (along world x) and row (along world z).</summary>
public readonly record struct Cell(int X, int Y)
{
    public static Cell operator +(Cell cell, Cell step) => new(cell.X + step.X, cell.Y + step.Y);
}

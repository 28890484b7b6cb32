namespace Korvex.Engine.Terrain;

/// <summary>A block of cells of a <see cref="HeightGrid"/>; the end is the first column or row outside.</summary>
public readonly record struct CellRange(int FirstColumn, int FirstRow, int EndColumn, int EndRow)
{
    public static readonly CellRange None;

    public int Columns => EndColumn - FirstColumn;
    public int Rows => EndRow - FirstRow;

    public bool Contains(int column, int row) =>
        column >= FirstColumn && column < EndColumn && row >= FirstRow && row < EndRow;
}

namespace Korvex.Engine.Terrain;

/// <summary>A rectangular range of <see cref="HeightGrid"/> cells; the end column and row are exclusive.</summary>
public readonly record struct CellRange(int FirstColumn, int FirstRow, int EndColumn, int EndRow)
{
    public static readonly CellRange None;

    public int Columns => EndColumn - FirstColumn;
    public int Rows => EndRow - FirstRow;

    public bool Contains(int column, int row) =>
        column >= FirstColumn && column < EndColumn && row >= FirstRow && row < EndRow;
}

using System.Numerics;

namespace Korvex.Engine.Terrain;

/// <summary>Traverses the grid cells along a ray in the XZ plane (DDA). Positions are in cells; t is the ray parameter.</summary>
internal struct GridWalk
{
    private readonly Vector2 _origin;
    private readonly Vector2 _direction;
    private readonly float _end;
    private readonly int _columns;
    private readonly int _rows;

    public GridWalk(Vector2 origin, Vector2 direction, float start, float end, int columns, int rows)
    {
        _origin = origin;
        _direction = direction;
        _end = end;
        _columns = columns;
        _rows = rows;
        Enter = start;
        var position = origin + direction * start;
        Column = Math.Clamp((int)MathF.Floor(position.X), 0, columns - 1);
        Row = Math.Clamp((int)MathF.Floor(position.Y), 0, rows - 1);
        Exit = MathF.Min(_end, MathF.Min(LeaveColumn, LeaveRow));
    }

    public int Column { get; private set; }
    public int Row { get; private set; }

    /// <summary>The ray parameter at which the ray enters the cell.</summary>
    public float Enter { get; private set; }

    /// <summary>The ray parameter at which the ray leaves the cell, or ends.</summary>
    public float Exit { get; private set; }

    /// <summary>The ray parameter at which the ray crosses the cell's diagonal; it may be outside the cell.</summary>
    public readonly float Diagonal =>
        (_origin.Y - Row - (_origin.X - Column)) / (_direction.X - _direction.Y);

    private readonly float LeaveColumn => Leave(_origin.X, _direction.X, Column);
    private readonly float LeaveRow => Leave(_origin.Y, _direction.Y, Row);

    public readonly Vector2 InCell(float t) =>
        Vector2.Clamp(_origin + _direction * t - new Vector2(Column, Row), Vector2.Zero, Vector2.One);

    /// <summary>False when the ray has ended or left the grid.</summary>
    public bool Next()
    {
        if (Exit >= _end) return false;

        if (LeaveColumn <= LeaveRow)
            Column += MathF.Sign(_direction.X);
        else
            Row += MathF.Sign(_direction.Y);
        if (Column < 0 || Column >= _columns || Row < 0 || Row >= _rows) return false;

        Enter = Exit;
        Exit = MathF.Max(Enter, MathF.Min(_end, MathF.Min(LeaveColumn, LeaveRow)));
        return true;
    }

    private static float Leave(float origin, float direction, int cell) =>
        direction == 0f ? float.PositiveInfinity : ((direction > 0f ? cell + 1 : cell) - origin) / direction;
}

using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// The lie of a small piece of land as a maker writes it down: its outline, streets, ponds, hills, squares and paths.
/// Metres, x and z.
/// </summary>
public sealed class GroundPlan
{
    /// <summary>Corners of the land, in either direction. Without any it is a rectangle of the given size.</summary>
    public List<Vector2> Outline = [];

    public Vector2 Size = new(128, 88);
    public float CornerRadius = 9;

    /// <summary>The first is the main street; the others begin on it.</summary>
    public List<Line> Streets = [];

    /// <summary>Round pools that flow into each other.</summary>
    public List<Pool> Pools = [];

    public List<Hill> Hills = [];
    public List<Square> Squares = [];
    public List<Line> Paths = [];
    public Season Season;

    /// <summary>A smooth line through points.</summary>
    public sealed class Line
    {
        public List<Vector2> Points = [];
        public float Width = 1.5f;
    }

    public sealed class Pool
    {
        public Vector2 Center;
        public float Radius = 8;
    }

    public sealed class Hill
    {
        public Vector2 Center;
        public float Height = 6;
        public float Spread = 11;
    }

    /// <summary>A paved place with rounded corners.</summary>
    public sealed class Square
    {
        public Vector2 Center;
        public Vector2 Size = new(20, 16);
    }
}

/// <summary>Changes the colours of the land.</summary>
public enum Season
{
    Summer,
    Autumn,
    Winter,
}

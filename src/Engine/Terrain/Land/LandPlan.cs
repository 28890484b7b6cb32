using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// What a piece of land on its board looks like from above, as authored: where it ends, its streets, paths, squares
/// and waters. Heights count only where they are named.
/// </summary>
public sealed class LandPlan
{
    /// <summary>The corners of the board's edge, in either direction.</summary>
    public List<Vector3> Outline = [];

    public float CornerRadius = 9f;

    /// <summary>The height at which the layers of the cut edge are drawn as authored.</summary>
    public float Level;

    /// <summary>One that begins on an earlier street joins it with round corners.</summary>
    public List<LandLine> Streets = [];

    public List<LandLine> Paths = [];

    /// <summary>The corners of paved squares.</summary>
    public List<LandLine> Squares = [];

    /// <summary>
    /// Smooth closed shores. Their points' height is that of the bank; the water stands a little lower. A street that
    /// crosses one gets a bridge.
    /// </summary>
    public List<LandLine> Waters = [];
}

/// <summary>A line of a <see cref="LandPlan"/>.</summary>
public sealed class LandLine
{
    public List<Vector3> Points = [];

    /// <summary>Of a path; streets have one width.</summary>
    public float Width = 1.5f;

    /// <summary>Of a water: a wall with a paved rim instead of a shore, straight from corner to corner.</summary>
    public bool IsQuay;
}

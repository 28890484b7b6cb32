using System.Numerics;

namespace Korvex.Landscape;

/// <summary>
/// What a piece of land on its board looks like from above, as authored: where it ends, its streets, paths, squares,
/// fields and waters. Heights count only where they are named.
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

    public List<LandCrop> Fields = [];

    /// <summary>
    /// Smooth closed shores. Their points' height is that of the bank; the water stands a little lower. A street that
    /// crosses one gets a bridge. Waters that overlap become one: a harbour that opens to the sea. Where one lies
    /// higher, it falls into the other.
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

    /// <summary>Of a water: how far its bed lies below the bank.</summary>
    public float Depth = 2.6f;

    /// <summary>Of a natural water: how far from it the land begins to come down to it. Little makes cliffs.</summary>
    public float Bank = 9f;

    /// <summary>Of a natural water: about how far its sand reaches onto the land.</summary>
    public float Beach;
}

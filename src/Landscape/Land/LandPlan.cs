using System.Numerics;

namespace Korvex.Landscape;

/// <summary>
/// What a piece of land on its board looks like from above, as authored: where it ends, its streets, paths, squares,
/// fields and waters. Heights count only where they are named.
/// </summary>
public sealed class LandPlan
{
    /// <summary>How much of a stored street the land still draws, from the edge inwards.</summary>
    public const float StreetStub = 3f;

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

    /// <summary>The corners of mown, exactly level pieces at their points' height: where the player builds.</summary>
    public List<LandLine> Lawns = [];

    /// <summary>Smooth closed lines within which the ground is levelled to their points' height, one after the other.</summary>
    public List<LandLine> Terraces = [];

    /// <summary>Mountains of bare rock. They are scenery: the ground passes under them.</summary>
    public List<LandPeak> Peaks = [];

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

    /// <summary>
    /// Of a street: it is a road of the stored map, which draws it. The land only draws its ends and its bridges, and keeps
    /// the line for cars and planting.
    /// </summary>
    public bool IsStored;

    /// <summary>Of a water or terrace: it covers what lies outside the line, as the sea round an island does.</summary>
    public bool IsOutside;

    /// <summary>Of a terrace: crags stand along its edge.</summary>
    public bool IsCliff;

    /// <summary>Of a water: a wall with a paved rim instead of a shore, straight from corner to corner.</summary>
    public bool IsQuay;

    /// <summary>Of a water: how far its bed lies below the bank.</summary>
    public float Depth = 2.6f;

    /// <summary>Of a natural water, lawn or terrace: over how many metres the ground around it comes to its height.</summary>
    public float Bank = 9f;

    /// <summary>Of a natural water: about how far its sand reaches onto the land.</summary>
    public float Beach;
}

/// <summary>A mountain of a <see cref="LandPlan"/>.</summary>
public sealed class LandPeak
{
    public Vector3 Summit;

    /// <summary>At height 0.</summary>
    public float Radius = 20f;
}

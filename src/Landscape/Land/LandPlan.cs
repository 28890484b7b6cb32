using System.Numerics;

namespace Korvex.Landscape;

/// <summary>
/// The authored top-down layout of a piece of land: its outline, streets, paths, squares, fields and waters. The points' heights
/// are ignored unless documented otherwise.
/// </summary>
public sealed class LandPlan
{
    /// <summary>The length of a stored street, from the edge inwards, that the land mesh still draws.</summary>
    public const float StreetStub = 3f;

    /// <summary>The corners of the board's edge, in either winding order.</summary>
    public List<Vector3> Outline = [];

    public float CornerRadius = 9f;

    /// <summary>The reference height for the soil layers of the cut edge.</summary>
    public float Level;

    /// <summary>A street that starts on an earlier one joins it with rounded corners.</summary>
    public List<LandLine> Streets = [];

    public List<LandLine> Paths = [];

    /// <summary>The corners of paved squares.</summary>
    public List<LandLine> Squares = [];

    public List<LandCrop> Fields = [];

    /// <summary>The corners of the mown building areas, levelled exactly to their points' height.</summary>
    public List<LandLine> Lawns = [];

    /// <summary>Smooth closed outlines inside which the terrain is levelled to their points' height, applied in order.</summary>
    public List<LandLine> Terraces = [];

    /// <summary>Mountains. They are only decoration and do not change the terrain.</summary>
    public List<LandPeak> Peaks = [];

    /// <summary>
    /// Smooth closed shorelines. Their points give the bank's height; the water level is slightly lower. A street that crosses
    /// one gets a bridge. Overlapping waters merge, such as a harbour and the sea; if one is higher, it gets a waterfall.
    /// </summary>
    public List<LandLine> Waters = [];
}

/// <summary>The course of a street or a path of a <see cref="LandPlan"/>, or the outline of a square, lawn or water.</summary>
public sealed class LandLine
{
    public List<Vector3> Points = [];

    /// <summary>Paths only; streets have a fixed width.</summary>
    public float Width = 1.5f;

    /// <summary>Paths only: worn into the grass. Unlike a laid path, it may cross a lawn.</summary>
    public bool IsTrodden;

    /// <summary>
    /// Streets only: the stored map contains and draws this road. The land draws only its ends and bridges, and uses the line for
    /// cars and planting.
    /// </summary>
    public bool IsStored;

    /// <summary>Waters and terraces only: covers the outside of the line, like the sea around an island.</summary>
    public bool IsOutside;

    /// <summary>Terraces only: covers the edge with a rock face.</summary>
    public bool IsCliff;

    /// <summary>Waters only: straight walls with a paved rim instead of a natural shore.</summary>
    public bool IsQuay;

    /// <summary>Waters only: the depth of the bed below the bank.</summary>
    public float Depth = 2.6f;

    /// <summary>
    /// Natural waters, lawns and terraces: the distance in metres over which the surrounding terrain blends to their height.
    /// </summary>
    public float Bank = 9f;

    /// <summary>Natural waters only: the approximate width of the sand.</summary>
    public float Beach;
}

/// <summary>A mountain of a <see cref="LandPlan"/>, for <see cref="LandPeaks"/> to build.</summary>
public sealed class LandPeak
{
    public Vector3 Summit;

    /// <summary>The radius at height 0.</summary>
    public float Radius = 20f;
}

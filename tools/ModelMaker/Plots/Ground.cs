using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Plots;

/// <summary>
/// A ground cover. Each has its own height above the lawn, so that two different covers never z-fight, whether they overlap on
/// one plot or where neighbouring plots do.
/// </summary>
public sealed record Ground(Color Color, Surface Surface, float Height)
{
    public static readonly Ground Dirt = new("#CDAE7E", Surface.Soil, 0.05f);
    public static readonly Ground Sand = new("#EBD7A8", Surface.Soil, 0.075f);
    public static readonly Ground Cobbles = new("#C4BAAE", Surface.Paving, 0.1f);
    public static readonly Ground Flagstones = new("#E2D2BC", Surface.Paving, 0.125f);
    public static readonly Ground Bricks = new("#D49F84", Surface.Paving, 0.15f);
    public static readonly Ground Deck = new("#C79A6B", Surface.Wood, 0.175f);
    public static readonly Ground Carpet = new("#C4544A", Surface.Matte, 0.2f);
    public static readonly Ground Soil = new("#8A6248", Surface.Soil, 0.225f);
}

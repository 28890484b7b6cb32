/*
 * Holds the base colours that the builders wrap in paints and tint per layer or facet; LandRocks
 * reads its four at construction, so replacing them later does not affect it.
 */
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>The unlit colours of a piece of land.</summary>
public sealed class LandPalette
{
    public Color Grass = Color.Parse("#90BB68");
    /// <summary>
    /// Used without the grass material, for pastures on peaks and the upper rim of grassy crags.
    /// </summary>
    public Color Turf = Color.Parse("#7AA653");
    public Color Water = Color.Parse("#5AAAB0");
    public Color Asphalt = Color.Parse("#77757D");
    public Color Kerb = Color.Parse("#F3EADB");
    public Color Paving = Color.Parse("#E2D2BC");
    public Color Square = Color.Parse("#E8D6BD");
    public Color Path = Color.Parse("#E9D3A6");
    public Color RoadPaint = Color.Parse("#FBF6EA");
    public Color Stone = Color.Parse("#D3C2AB");
    public Color Brick = Color.Parse("#C98B72");
    public Color Rock = Color.Parse("#B9AA98");

    /// <summary>The approximate height above which peaks are white.</summary>
    public float SnowLine = 1000f;

    public Color Snow = Color.Parse("#EAF0F2");
}

/*
 * Gives the land's colours and cover for a season, fixed colours for streets and paths, and a
 * helper that lightens or darkens a colour.
 */
namespace Korvex.Engine;

/// <summary>The colours of the land in a season.</summary>
public sealed record GroundPaint(Color Grass, Color Turf, Color Water, Color Asphalt, Surface Cover)
{
    public static readonly Color KerbTop = Color.Parse("#F3EADB");
    public static readonly Color KerbSide = Color.Parse("#DCCFBB");
    public static readonly Color Pavement = Color.Parse("#E2D2BC");
    public static readonly Color PavementSide = Color.Parse("#D3C2AB");
    public static readonly Color Square = Color.Parse("#E8D6BD");
    public static readonly Color SquareSide = Color.Parse("#CDBBA3");
    public static readonly Color Path = Color.Parse("#E9D3A6");
    public static readonly Color Line = Color.Parse("#FBF6EA");

    /// <summary>
    /// Only autumn and winter have palettes of their own; any other value gets the green one.
    /// Winter alone changes the cover to snow.
    /// </summary>
    public static GroundPaint Of(Season season) => season switch
    {
        Season.Autumn => new(Color.Parse("#B9B45C"), Color.Parse("#A9A552"), Color.Parse("#5AAAB0"), Color.Parse("#77757D"), Surface.Grass),
        Season.Winter => new(Color.Parse("#EAF0F2"), Color.Parse("#F3F7F9"), Color.Parse("#BFDDE6"), Color.Parse("#8E9299"), Surface.Snow),
        _ => new(Color.Parse("#90BB68"), Color.Parse("#7AA653"), Color.Parse("#5AAAB0"), Color.Parse("#77757D"), Surface.Grass),
    };

    /// <summary>
    /// Factors above 1 lighten. Each channel is clamped, so 0.96 times 1.08 stops at 1, and strong
    /// factors can shift the hue. Alpha is kept.
    /// </summary>
    public static Color Shade(Color color, float factor) => new(
        Math.Clamp(color.R * factor, 0, 1), Math.Clamp(color.G * factor, 0, 1), Math.Clamp(color.B * factor, 0, 1), color.A);
}

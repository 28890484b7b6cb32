/*
 * Pairs a shader surface id with a colour, so that builders can pass both as one value and derive
 * shaded variants from it.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>The surface ids of SurfaceKinds.glsl that the land uses.</summary>
internal enum LandMaterial
{
    /// <summary>
    /// The mesh builders write these numbers into the vertices, so they must stay equal to the
    /// shader's.
    /// </summary>
    Matte = 0,
    Grass = 1,
    Water = 3,
    Asphalt = 5,
    Paving = 6,
    Wood = 8,
    Soil = 12,
    Blade = 13,
    Fall = 16,
}

/// <summary>The material and colour of a surface.</summary>
internal readonly record struct LandPaint(LandMaterial Material, Color Color)
{
    public LandPaint(LandMaterial material, string color)
        : this(material, Color.Parse(color))
    {
    }

    public LandPaint Times(float brightness) => Tinted(brightness, brightness, brightness);

    /// <summary>
    /// Each channel stops at 1, so brightening a light colour can shift its hue.
    /// </summary>
    public LandPaint Tinted(float red, float green, float blue) => this with
    {
        Color = new Color(Floats.Clamp01(Color.R * red), Floats.Clamp01(Color.G * green), Floats.Clamp01(Color.B * blue)),
    };
}

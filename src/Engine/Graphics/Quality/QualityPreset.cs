namespace Korvex.Engine.Graphics;

/// <summary>
/// What a picture may cost. The numbers of taps go into the shaders as they stand here, so <see cref="TextureReads"/>
/// is what the graphics card really does.
/// </summary>
public sealed record QualityPreset(string Name)
{
    /// <summary>The world is drawn this many times as wide and high as the window, then averaged.</summary>
    public float Scale { get; init; } = 1;

    public int ShadowSize { get; init; } = 1024;

    /// <summary>Looks for what throws the shadow, to know how soft it is; 0 gives every shadow the same soft edge.</summary>
    public int ShadowSearches { get; init; }

    public int ShadowTaps { get; init; } = 4;

    /// <summary>Darkening in corners; 0 is none.</summary>
    public int OcclusionTaps { get; init; }

    /// <summary>To each side when the darkening is smoothed.</summary>
    public int OcclusionBlur { get; init; }

    /// <summary>Taps that blur what is far from the focus; 0 is none.</summary>
    public int DistanceBlurTaps { get; init; }

    /// <summary>Smooths edges on the finished picture instead of drawing it larger.</summary>
    public bool SmoothsEdges { get; init; }

    public bool HasBloom { get; init; }

    /// <summary>Shadows follow what moves all the time; otherwise they wait until the standing picture changes.</summary>
    public bool MovesShadows { get; init; }

    /// <summary>Distances are multiplied by this before a level of detail is chosen.</summary>
    public float DetailFactor { get; init; } = 1;

    /// <summary>Props farther away than this are left out; land and large things stay.</summary>
    public float SceneryDistance { get; init; } = float.PositiveInfinity;

    /// <summary>
    /// Reads for a pixel of the window, everything but the blur by distance: the light (shadow, two maps from above and
    /// the corners) for each drawn pixel, the corners' own passes once, then developing, averaging and finishing. The halo
    /// is drawn at a quarter of the size, with nine reads in each direction.
    /// </summary>
    public int TextureReads
    {
        get
        {
            var light = ShadowSearches + ShadowTaps + 2 + (OcclusionTaps > 0 ? 1 : 0);
            var corners = OcclusionTaps == 0 ? 0 : 5 + OcclusionTaps + 2 * (2 * OcclusionBlur + 2);
            var finish = SmoothsEdges ? 5 : 4 + 1;
            var halo = HasBloom ? 1 + 2 * 9 / 16f : 0;
            return (int)MathF.Ceiling(Scale * Scale * light + corners + finish + halo);
        }
    }
}

namespace Korvex.Engine.Graphics;

/// <summary>
/// The render settings of a quality level. The tap counts are compiled into the shaders as they are, so
/// <see cref="TextureReads"/> is the real cost.
/// </summary>
public sealed record QualityPreset(string Name)
{
    /// <summary>The supersampling factor along each axis.</summary>
    public float Scale { get; init; } = 1;

    public int ShadowSize { get; init; } = 1024;

    /// <summary>Blocker search taps for contact-hardening shadows; 0 gives all shadows the same softness.</summary>
    public int BlockerSearchTaps { get; init; }

    public int ShadowTaps { get; init; } = 4;

    /// <summary>Ambient occlusion taps; 0 disables it.</summary>
    public int OcclusionTaps { get; init; }

    /// <summary>The radius of the ambient occlusion blur, in taps.</summary>
    public int OcclusionBlur { get; init; }

    /// <summary>Depth-of-field taps; 0 disables it.</summary>
    public int DistanceBlurTaps { get; init; }

    /// <summary>Uses post-process anti-aliasing instead of supersampling.</summary>
    public bool HasPostAntialiasing { get; init; }

    public bool HasBloom { get; init; }

    /// <summary>Whether shadows follow moving objects; otherwise they update only when static geometry changes.</summary>
    public bool HasDynamicShadows { get; init; }

    /// <summary>Distances are multiplied by this before a level of detail is chosen.</summary>
    public float DetailFactor { get; init; } = 1;

    /// <summary>Props beyond this distance are culled; terrain and large objects are not.</summary>
    public float SceneryDistance { get; init; } = float.PositiveInfinity;

    /// <summary>
    /// Texture reads per window pixel, excluding depth of field: lighting (shadow, two top-down maps and ambient occlusion) per
    /// rendered pixel, the ambient occlusion passes once, then tone mapping, downsampling and the final pass. Bloom runs at
    /// quarter resolution with nine reads in each direction.
    /// </summary>
    public int TextureReads
    {
        get
        {
            var light = BlockerSearchTaps + ShadowTaps + 2 + (OcclusionTaps > 0 ? 1 : 0);
            var occlusion = OcclusionTaps == 0 ? 0 : 5 + OcclusionTaps + 2 * (2 * OcclusionBlur + 2);
            var finish = HasPostAntialiasing ? 5 : 4 + 1;
            var bloom = HasBloom ? 1 + 2 * 9 / 16f : 0;
            return (int)MathF.Ceiling(Scale * Scale * light + occlusion + finish + bloom);
        }
    }
}

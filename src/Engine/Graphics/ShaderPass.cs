namespace Korvex.Engine.Graphics;

/// <summary>The variant of a world shader that a pass uses.</summary>
public enum ShaderPass
{
    /// <summary>The lit surface.</summary>
    Color,

    /// <summary>The lit surface without detail, tone-mapped: cheap enough for software rendering.</summary>
    Draft,

    /// <summary>The unlit surface, which a full-screen pass lights like a <see cref="Draft"/>.</summary>
    Surface,

    /// <summary>Like <see cref="Draft"/>, and receives the shadows of moving objects too.</summary>
    MovingDraft,

    /// <summary>Linear depth.</summary>
    Distance,

    /// <summary>Depth as seen from the sun.</summary>
    Shadow,

    /// <summary>Colour and height as seen from straight above.</summary>
    Above,

    /// <summary>A custom or full-screen pass; no pass symbol is defined.</summary>
    Own,
}

/// <summary>The preprocessor symbols of a shader variant, shared by the renderer and the shader check.</summary>
public static class ShaderDefines
{
    private static readonly string[] _qualitySymbols = ["SHADOW_SEARCHES", "_TAPS", "OCCLUSION_BLUR", "HAS_OCCLUSION", "TONE_MAPPED"];

    public static List<string> For(ShaderPass pass, QualityPreset preset)
    {
        if (pass == ShaderPass.Draft) return ["PASS_COLOR", "DRAFT", "TONE_MAPPED"];
        if (pass == ShaderPass.MovingDraft) return ["PASS_COLOR", "DRAFT", "TONE_MAPPED", "MOVING_SHADOWS"];
        if (pass == ShaderPass.Surface) return ["PASS_SURFACE", "DRAFT"];
        List<string> defines = pass == ShaderPass.Own ? [] : [$"PASS_{pass.ToString().ToUpperInvariant()}"];
        if (!DependsOnQuality(pass)) return defines;
        defines.AddRange(
        [
            $"SHADOW_SEARCHES {preset.BlockerSearchTaps}", $"SHADOW_TAPS {preset.ShadowTaps}", $"OCCLUSION_TAPS {preset.OcclusionTaps}",
            $"OCCLUSION_BLUR {preset.OcclusionBlur}", $"BLUR_TAPS {preset.DistanceBlurTaps}",
        ]);
        if (preset.OcclusionTaps > 0) defines.Add("HAS_OCCLUSION");
        if (preset.HasPostAntialiasing) defines.Add("TONE_MAPPED");
        return defines;
    }

    /// <summary>Whether a shader's text uses any symbol that differs between the quality levels.</summary>
    public static bool ReadsQuality(Shader shader) => _qualitySymbols.Any(symbol => shader.Text.Contains(symbol, StringComparison.Ordinal));

    public static bool DependsOnQuality(ShaderPass pass) => pass is ShaderPass.Color or ShaderPass.Own;
}

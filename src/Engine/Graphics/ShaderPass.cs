namespace Korvex.Engine.Graphics;

/// <summary>What a shader of the world is asked for.</summary>
public enum ShaderPass
{
    /// <summary>The lit surface.</summary>
    Color,

    /// <summary>How far away it is.</summary>
    Distance,

    /// <summary>Where it keeps the sun out.</summary>
    Shadow,

    /// <summary>Its colour and height as seen from straight above.</summary>
    Above,

    /// <summary>A pass of the program's own; the shader decides alone.</summary>
    Own,
}

/// <summary>The words that a shader is compiled with. The window and the check of all shaders use the same.</summary>
public static class ShaderDefines
{
    public static List<string> For(ShaderPass pass, QualityPreset preset)
    {
        var defines = new List<string>
        {
            $"SHADOW_SEARCHES {preset.ShadowSearches}", $"SHADOW_TAPS {preset.ShadowTaps}", $"CORNER_TAPS {preset.CornerTaps}",
            $"CORNER_BLUR {preset.CornerBlur}", $"BLUR_TAPS {preset.DistanceBlurTaps}",
        };
        if (pass != ShaderPass.Own) defines.Add($"PASS_{pass.ToString().ToUpperInvariant()}");
        if (preset.CornerTaps > 0) defines.Add("HAS_CORNERS");
        if (preset.SmoothsEdges) defines.Add("DEVELOPED");
        return defines;
    }
}

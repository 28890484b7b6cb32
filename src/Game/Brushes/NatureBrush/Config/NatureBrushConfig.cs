using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Brushing.Shared.Config;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Config;

/// <summary>A brush that scatters nature props around the finger.</summary>
public sealed class NatureBrushConfig : BrushConfigBase
{
    [Authored] private AssetReference _brushPreviewOverlay = new();
    [Authored] private float _radius = 50;
    [Authored] private float _strength = 0.1f;
    [Authored] private float _density = 0.1f;

    /// <summary>The template of the disc under the finger.</summary>
    public AssetReference BrushPreviewOverlay => _brushPreviewOverlay;

    public float Radius => _radius;

    /// <summary>Scales the number of placement attempts per tick.</summary>
    public float Strength => _strength;

    /// <summary>From 0 to 1; at 1 the footprints of props may touch.</summary>
    public float Density => _density;
}

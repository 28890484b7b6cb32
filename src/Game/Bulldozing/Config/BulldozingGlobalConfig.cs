using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Bulldozing.Config;

/// <summary>The bulldozers on offer and the brush they share.</summary>
public sealed class BulldozingGlobalConfig : DataAsset
{
    [Authored] private AssetReference _brushOverlay = new();
    [Authored] private Color _brushOverlayInvalidColor = new(1, 0, 0);
    [Authored] private float _bulldozingBrushRadius = 10;
    [Authored] private float _bulldozingBrushWaitSeconds = 0.1f;
    [Authored] private List<AssetReference> _bulldozers = [];

    public AssetReference BrushOverlay => _brushOverlay;

    public Color BrushOverlayInvalidColor => _brushOverlayInvalidColor;

    /// <summary>Also how far from a road's centre line a tap removes it.</summary>
    public float BulldozingBrushRadius => _bulldozingBrushRadius;

    /// <summary>How long the finger must move before a tap becomes a stroke.</summary>
    public float BulldozingBrushWaitSeconds => _bulldozingBrushWaitSeconds;

    /// <summary>In the order of the build menu.</summary>
    public IReadOnlyList<AssetReference> Bulldozers => _bulldozers;
}

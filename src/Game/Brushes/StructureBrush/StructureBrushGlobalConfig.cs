using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Config;

/// <summary>How fast the structure brush may place structures.</summary>
public interface IStructureBrushGlobalConfig
{
    /// <summary>Minimum seconds between two brushed structures.</summary>
    float StrokeTime { get; }
}

/// <summary>The values shared by all structure brushes.</summary>
public sealed class StructureBrushGlobalConfig : DataAsset, IStructureBrushGlobalConfig
{
    [Authored] private float _strokeTime = 0.2f;
    [Authored] private float _directionCheckDistance = 0.2f;
    [Authored] private Color _invalidPlacementColor = new(1, 0, 0);
    [Authored] private AssetReference _brushPreviewOverlay = new();
    [Authored] private bool _enablePreviewOverlay = true;

    public float StrokeTime => _strokeTime;

    /// <summary>Metres the finger travels before the stroke's direction is fixed.</summary>
    public float DirectionCheckDistance => _directionCheckDistance;

    public Color InvalidPlacementColor => _invalidPlacementColor;

    public AssetReference BrushPreviewOverlay => _brushPreviewOverlay;

    public bool EnablePreviewOverlay => _enablePreviewOverlay;
}

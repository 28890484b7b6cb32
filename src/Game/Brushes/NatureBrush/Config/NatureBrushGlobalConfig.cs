using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Config;

/// <summary>The timing and spacing shared by all nature brushes.</summary>
public sealed class NatureBrushGlobalConfig : DataAsset
{
    [Authored] private float _maxDensitySeparationDistance = 5;
    [Authored] private float _strokeInterval = 0.1f;
    [Authored] private bool _fixedPropCountPerStroke = true;
    [Authored] private int _propCountPerStroke = 5;
    [Authored] private float _brushAreaToPropCount = 0.001f;
    [Authored] private int _globalMaxPropsPerStroke = 30;
    [Authored] private Color _invalidPlacementColor = new(1, 0, 0);

    /// <summary>Extra metres between props at density 0.</summary>
    public float MaxDensitySeparationDistance => _maxDensitySeparationDistance;

    /// <summary>Seconds between two ticks of a stroke.</summary>
    public float StrokeInterval => _strokeInterval;

    /// <summary>False derives the attempts per tick from the brush's area.</summary>
    public bool FixedPropCountPerStroke => _fixedPropCountPerStroke;

    public int PropCountPerStroke => _propCountPerStroke;

    /// <summary>Attempts per square metre of the brush.</summary>
    public float BrushAreaToPropCount => _brushAreaToPropCount;

    /// <summary>Caps the attempts that are derived from the area.</summary>
    public float GlobalMaxPropsPerStroke => _globalMaxPropsPerStroke;

    public Color InvalidPlacementColor => _invalidPlacementColor;
}

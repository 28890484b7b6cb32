using Korvex.Engine.Assets;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Roads.Config;

/// <summary>A road type: its templates, width, curvature limit and cross-section.</summary>
public sealed class RoadConfig : DataAsset, IResourceRefConfig
{
    [Authored] private AssetReference _roadIcon = new();
    [Authored] private AssetReference _template = new();
    [Authored] private AssetReference _previewTemplate = new();
    [Authored] private AssetReference _endTemplate = new();
    [Authored] private SceneObject? _testTemplate;
    [Authored] private float _width = 16;
    [Authored] private float _angleLimitPerDistance = 1;
    [Authored] private VisualRoadTexture? _texture;
    [Authored] private float _asphaltWidth = 8;
    [Authored("_middleStripe")] private CenterStripeType _centerStripe;
    [Authored("_middleStripeWidth")] private float _centerStripeWidth = 4;
    [Authored("_middleStripeType")] private StripeType _centerStripeStripeType;
    [Authored] private float _stripeWidth = 0.3f;
    [Authored] private RoadStripe[] _roadStripes = [];
    [Authored] private bool _hasCenterAttachedStripe;
    [Authored] private float _centerAttachedStripeDistance = 0.3f;
    [Authored] private StripeType _centerAttachedStripeType;
    [Authored] private bool _hasSideAttachedStripe;
    [Authored] private float _sideAttachedStripeDistance = 0.3f;
    [Authored] private StripeType _sideAttachedStripeType;
    [Authored] private SideStripeType _sideStripe;
    [Authored] private float _sideStripeWidth = 3;
    [Authored("_hasSideWalk")] private bool _hasSidewalk = true;
    [Authored] private float _sidewalkWidth = 3;

    public AssetReference RoadIcon => _roadIcon;

    /// <summary>Template of a built segment.</summary>
    public AssetReference Template => _template;

    /// <summary>Template of a segment that is being drawn.</summary>
    public AssetReference PreviewTemplate => _previewTemplate;

    /// <summary>The cap of an open end.</summary>
    public AssetReference EndTemplate => _endTemplate;

    public SceneObject? TestTemplate => _testTemplate;

    /// <summary>The footprint width in metres; the visual width may differ.</summary>
    public float Width => _width;

    /// <summary>Maximum turn in degrees per metre.</summary>
    public float AngleLimitPerDistance => _angleLimitPerDistance;

    public VisualRoadTexture? Texture => _texture;

    /// <summary>From the centre line to the asphalt's edge.</summary>
    public float AsphaltWidth => _asphaltWidth;

    public CenterStripeType CenterStripe => _centerStripe;

    public float CenterStripeWidth => _centerStripeWidth;

    public StripeType CenterStripeStripeType => _centerStripeStripeType;

    public float StripeWidth => _stripeWidth;

    /// <summary>Additional painted lines.</summary>
    public RoadStripe[] RoadStripes => _roadStripes;

    /// <summary>The distance is measured from the centre line.</summary>
    public (bool IsPresent, float Distance, StripeType Type) CenterAttachedStripe =>
        (_hasCenterAttachedStripe, _centerAttachedStripeDistance, _centerAttachedStripeType);

    /// <summary>The distance is measured from the asphalt's edge inwards.</summary>
    public (bool IsPresent, float Distance, StripeType Type) SideAttachedStripe =>
        (_hasSideAttachedStripe, _sideAttachedStripeDistance, _sideAttachedStripeType);

    public SideStripeType SideStripe => _sideStripe;

    public float SideStripeWidth => _sideStripeWidth;

    public bool HasSidewalk => _hasSidewalk;

    public float SidewalkWidth => _sidewalkWidth;

    /// <summary>The total rendered width.</summary>
    public float VisualWidth =>
        2 * (_asphaltWidth + (_hasSidewalk ? _sidewalkWidth : 0) + (_sideStripe == SideStripeType.None ? 0 : _sideStripeWidth));
}

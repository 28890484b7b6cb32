using Korvex.Engine.Assets;

/// <summary>The texture atlas shared by all roads: the U range of each strip, and the V distance per metre of road.</summary>
public sealed class VisualRoadTexture : DataAsset
{
    [Authored] private Texture? _texture;
    [Authored] private Texture? _noise;
    [Authored] private Vector2 _noiseScale = Vector2.One;
    [Authored] private Vector2 _asphaltSideUv;
    [Authored] private Vector2 _asphaltCenterUv;
    [Authored] private Vector2 _solidStripeUv;
    [Authored] private Vector2 _dashedStripeUv;
    [Authored("_grassDecorationUv")] private Vector2 _darkGrassUv;
    [Authored] private Vector2 _brightGrassUv;
    [Authored] private Vector2 _sidewalkUv;
    [Authored] private float _uvYScale;
    [Authored] private Vector2 _kerbUv;
    [Authored] private float _kerbWidth = 0.35f;
    [Authored] private float _kerbHeight = 0.2f;

    public Texture? Texture => _texture;

    public Texture? NoiseTexture => _noise;

    public Vector2 NoiseScale => _noiseScale;

    public Vector2 AsphaltSideUv => _asphaltSideUv;

    public Vector2 AsphaltCenterUv => _asphaltCenterUv;

    public Vector2 SolidStripeUv => _solidStripeUv;

    public Vector2 DashedStripeUv => _dashedStripeUv;

    public Vector2 DarkGrassUv => _darkGrassUv;

    public Vector2 BrightGrassUv => _brightGrassUv;

    public Vector2 SidewalkUv => _sidewalkUv;

    /// <summary>From the kerb's outer edge to the one that faces the asphalt.</summary>
    public Vector2 KerbUv => _kerbUv;

    /// <summary>Metres, taken from the asphalt's edge.</summary>
    public float KerbWidth => _kerbWidth;

    /// <summary>Metres by which sidewalks and grass lie above the asphalt.</summary>
    public float KerbHeight => _kerbHeight;

    public float GetUvYForLength(float length) => _uvYScale * length;

    /// <param name="angle">Radians.</param>
    /// <param name="radius">Metres.</param>
    public float GetUvYForAngleAndRadius(float angle, float radius) => GetUvYForLength(angle * radius);
}

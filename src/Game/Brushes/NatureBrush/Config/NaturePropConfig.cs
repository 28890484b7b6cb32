using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Config;

/// <summary>The properties of a nature prop that the placer needs.</summary>
public interface INaturePropConfig
{
    INaturePropRandomRotation RandomRotation { get; }

    INaturePropRandomScale RandomScale { get; }

    /// <summary>Radius of the footprint and of the collider.</summary>
    float SizeRadius { get; }
}

/// <summary>One kind of tree, bush or flower. Saved designs refer to it by its asset id.</summary>
public sealed class NaturePropConfig : DataAsset, INaturePropConfig
{
    [Authored] private AssetReference _naturePropIconAssetReference = new();
    [Authored] private AssetReference _naturePropAddress = new();
    [Authored] private float _sizeRadius;
    [Authored] private float _height;
    [Authored] private NaturePropRandomRotation _randomRotation = new();
    [Authored] private NaturePropRandomScale _randomScale = new();

    public AssetReference NaturePropIconAssetReference => _naturePropIconAssetReference;

    /// <summary>The prop's template or model.</summary>
    public AssetReference NaturePropAddress => _naturePropAddress;

    public float SizeRadius => _sizeRadius;

    /// <summary>Height of the collider.</summary>
    public float Height => _height;

    public INaturePropRandomRotation RandomRotation => _randomRotation;

    public INaturePropRandomScale RandomScale => _randomScale;
}

using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Structures.Snapping;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>A kind of structure: its model, its thumbnail and its footprint in tiles.</summary>
public sealed class StructureConfig : DataAsset, IStructureConfig, IResourceRefConfig
{
    [Authored] private AssetReference _structureIconAssetReference = new();
    [Authored] private AssetReference _structureTemplateAssetReference = new();
    [Authored] private int _tileWidth = 1;
    [Authored] private int _tileLength = 1;
    [Authored] private int _tileHeight = 10;
    [Authored] private SnappingBehaviour _snappingBehaviour;
    [Authored] private TerraceSnappingGroup _terraceSnappingGroup;
    [Authored] private List<TerraceStructureSnapPoint> _snapPoints = [];

    public AssetReference StructureIconAssetReference => _structureIconAssetReference;

    public AssetReference StructureTemplateAssetReference => _structureTemplateAssetReference;

    /// <summary>Along the structure's own x axis.</summary>
    public int TileWidth => _tileWidth;

    /// <summary>Along the structure's own z axis.</summary>
    public int TileLength => _tileLength;

    public int TileHeight => _tileHeight;

    public SnappingBehaviour SnappingBehaviour => _snappingBehaviour;

    public TerraceSnappingGroup TerraceSnappingGroup => _terraceSnappingGroup;

    public IReadOnlyList<TerraceStructureSnapPoint> SnapPoints => _snapPoints;

    public Vector3 GetSize(float tileSizeInMetres) => new Vector3(_tileWidth, _tileHeight, _tileLength) * tileSizeInMetres;

    public float GetStructureXZMaxExtent(float tileSizeInMetres) => Math.Max(_tileWidth, _tileLength) * tileSizeInMetres;

    /// <summary>For authoring: derives the snap points from the behaviour. <see cref="SnappingBehaviour.Custom"/> keeps its list.</summary>
    public void CalculateSnapPoints()
    {
        if (_snappingBehaviour != SnappingBehaviour.Custom) _snapPoints = SnappingPointCalculator.CalculateSnapPoints(this);
    }
}

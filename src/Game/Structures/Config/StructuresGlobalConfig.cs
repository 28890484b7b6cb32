using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Structures.HUD;

namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>Global settings for structure sizes, dragging and colours.</summary>
public sealed class StructuresGlobalConfig : DataAsset, IStructuresGlobalConfig
{
    [Authored] private StructurePlacementContainer _structurePlacementContainerTemplate = null!;
    [Authored] private int _tileSizeInMetres = 8;
    [Authored] private int _placementSlotSizeMultiplier = 10;
    [Authored] private float _heightSnapSeparationMultiplier = 1;
    [Authored] private int _structureHeightCheckPointsAlongWidth = 3;
    [Authored] private int _structureHeightCheckPointsAlongLength = 3;
    [Authored] private float _maxAllowedHeightDifference = 5;
    [Authored] private Vector2 _dragScreenFingerOffset = new(0, 50);
    [Authored] private float _dragDetectionThreshold = 0.1f;
    [Authored] private float _dragAngleDetectionThreshold = 85;
    [Authored] private Color _placementInvalidExistingStructure = new(0, 0, 1);
    [Authored] private Color _placementInvalidContainer = new(1, 0, 0);
    [Authored] private Color _placementInvalidOverrideExistingStructure = new(1, 0.92156863f, 0.015686275f);
    [Authored] private NotOwnedStructureMarker _notOwnedStructureMarkerTemplate = null!;
    [Authored] private int _notOwnedStructuresMaxPlacementCount = 4;

    public StructurePlacementContainer StructurePlacementContainerTemplate => _structurePlacementContainerTemplate;

    /// <summary>The edge of one tile.</summary>
    public int TileSizeInMetres => _tileSizeInMetres;

    public int PlacementSlotSizeMultiplier => _placementSlotSizeMultiplier;

    /// <summary>Weight of vertical distance relative to horizontal distance when structures snap to lines.</summary>
    public float HeightSnapSeparationMultiplier => _heightSnapSeparationMultiplier;

    /// <summary>Number of terrain height samples along a structure's width and length.</summary>
    public (int AlongWidth, int AlongLength) StructureHeightCheckPointsCount =>
        (_structureHeightCheckPointsAlongWidth, _structureHeightCheckPointsAlongLength);

    /// <summary>Maximum difference between those samples, in metres.</summary>
    public float MaxAllowedHeightDifference => _maxAllowedHeightDifference;

    /// <summary>Offset in pixels between the finger and a dragged structure.</summary>
    public Vector2 DragScreenFingerOffset => _dragScreenFingerOffset;

    /// <summary>Drag distance, as a fraction of the screen height, after which the gesture is classified.</summary>
    public float DragDetectionThreshold => _dragDetectionThreshold;

    /// <summary>Degrees from straight up within which a movement drags a structure out of the menu.</summary>
    public float DragAngleDetectionThreshold => _dragAngleDetectionThreshold;

    public Color PlacementInvalidExistingStructure => _placementInvalidExistingStructure;

    public Color PlacementInvalidContainer => _placementInvalidContainer;

    public Color PlacementInvalidOverrideExistingStructure => _placementInvalidOverrideExistingStructure;

    public NotOwnedStructureMarker NotOwnedStructureMarkerTemplate => _notOwnedStructureMarkerTemplate;

    /// <summary>How many structures may be placed without being owned.</summary>
    public int NotOwnedStructuresMaxPlacementCount => _notOwnedStructuresMaxPlacementCount;
}

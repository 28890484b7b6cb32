using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Structures.Snapping.Config;

/// <summary>The snapping values of structures that are dragged by hand.</summary>
public class StructureSnappingGlobalConfig : DataAsset, ISnappingConfig
{
    [Authored] private float _structureCollisionSize = 40;
    [Authored] private float _reuseLastResultRange;
    [Authored] private float _structureGraceSnappingRange = 20;
    [Authored] private float _reducedValidationStructureSize = 10;
    [Authored] private float _terraceStructureSnapSize = 12;
    [Authored] private SnapType _snapType;
    [Authored] private float _maxSnapDistanceToFinger = float.PositiveInfinity;
    [Authored] private float _maxPlotDistanceToFinger = float.PositiveInfinity;
    [Authored] private float _roadSnapWeightMultiplier = 2;
    [Authored] private float _structureSnapWeightMultiplier = 1;
    [Authored] private float _structureSnapSize = 12;
    [Authored] private float _structureColliderNegativeOffset = 0.01f;
    [Authored] private float _roadCollisionRadius = 30;
    [Authored] private float _roadAdditionalColliderSize = 20;
    [Authored] private float _roadSnapSize = 12;
    [Authored] private float _roadColliderNegativeOffset = 4;
    [Authored] private int _colliderPerBoundingBox = 5;
    [Authored] private int _preciseSnappingCheckDistance = 1;
    [Authored] private bool _turnsFrontsFromWalls;

    public float StructureCollisionSize => _structureCollisionSize;

    public float ReuseLastResultRange => _reuseLastResultRange;

    /// <summary>A snapped structure may leave the buildable area if the point this far from its snap line is inside.</summary>
    public float StructureGraceSnappingRange => _structureGraceSnappingRange;

    public float ReducedValidationStructureSize => _reducedValidationStructureSize;

    public float TerraceSnapSize => _terraceStructureSnapSize;

    public SnapType SnapType => _snapType;

    public float MaxSnapDistanceToFinger => _maxSnapDistanceToFinger;

    public float MaxPlotDistanceToFinger => _maxPlotDistanceToFinger;

    public float RoadSnapWeightMultiplier => _roadSnapWeightMultiplier;

    public float StructureSnapWeightMultiplier => _structureSnapWeightMultiplier;

    public float StructureSnapSize => _structureSnapSize;

    public float StructureColliderNegativeOffset => _structureColliderNegativeOffset;

    public float RoadCollisionRadius => _roadCollisionRadius;

    public float RoadAdditionalColliderSize => _roadAdditionalColliderSize;

    public float RoadSnapSize => _roadSnapSize;

    public float RoadColliderNegativeOffset => _roadColliderNegativeOffset;

    public int ColliderPerBoundingBox => _colliderPerBoundingBox;

    public int PreciseSnappingCheckDistance => _preciseSnappingCheckDistance;

    /// <summary>Away from roads, a structure turns its front away from a wall that is closer than its own plot is deep.</summary>
    public bool TurnsFrontsFromWalls => _turnsFrontsFromWalls;

    /// <summary>For display while tuning: the weight of the latest snap, or -1 when nothing snapped.</summary>
    public static float Weight => StructureSnappingEvaluator.LastResult?.Weight ?? -1;

    /// <summary>For display while tuning: the road of the latest snap, or an empty string.</summary>
    public static string SnappedSegmentId => StructureSnappingEvaluator.LastResult?.SegmentId?.ToString() ?? "";

    /// <summary>For display while tuning: the neighbour of the latest snap, or an empty string.</summary>
    public static string SnappedStructureId => StructureSnappingEvaluator.LastResult?.StructureId?.ToString() ?? "";
}

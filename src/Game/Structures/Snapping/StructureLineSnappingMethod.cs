using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Snapping.ECS;
using Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Structures.Snapping.SnappingMethods;

/// <summary>
/// Snaps a structure to the edges of nearby structures and roads. Builds one line collection per structure and one per
/// road side; the snapping job finds at most one placement for each.
/// </summary>
public sealed class StructureLineSnappingMethod(
    IStructuresDataReader structuresDataReader, RoadGraphDataReader roadGraphDataReader, ISnappingConfig snappingConfig,
    StructuresGlobalConfig structuresGlobalConfig)
    : SnappingMethodBase(structuresDataReader, structuresGlobalConfig, snappingConfig)
{
    // Keeps the number of samples finite for a window margin of 0.
    private const float MinSampleSpacing = 0.25f;
    private const int CapColliderCount = 6;
    private const float DebugNormalLength = 10;

    private readonly EcsSnappingCalculator _ecsSnappingCalculator = new(snappingConfig);
    private readonly ObjectPool<SnappingLineCollection> _listObjectPool = new(static () => new SnappingLineCollection());
    private readonly List<SnappingLineCollection> _lineCollections = [];
    private readonly Dictionary<int, StructureId> _lineCollectionToStructureId = [];
    private readonly Dictionary<int, SegmentId> _lineCollectionToRoadId = [];
    private readonly List<StructureSnappingEvaluation> _resultList = [];
    private Vector3 _worldFingerPosition;
    private Vector3 _halfStructureCollisionSize;
    private Quaternion _beingPlacedStructureRotation;
    private Vector3 _beingPlacedStructurePosition;
    private float _structureMaxExtent;

    public override IReadOnlyList<StructureSnappingEvaluation> PerformStructureSnappingEvaluation(
        Vector3 worldFingerPosition, Vector3 beingPlacedStructurePosition, Quaternion beingPlacedStructureRotation,
        IStructureConfig structure, IReadOnlyList<StructureColliderCastResult> closeStructures)
    {
        ReleaseCollections();
        var size = structure.GetSize(StructuresGlobalConfig.TileSizeInMetres);
        _worldFingerPosition = worldFingerPosition;
        _beingPlacedStructurePosition = beingPlacedStructurePosition;
        _beingPlacedStructureRotation = beingPlacedStructureRotation;
        _halfStructureCollisionSize = size / 2;
        _structureMaxExtent = structure.GetStructureXZMaxExtent(StructuresGlobalConfig.TileSizeInMetres);

        for (var i = 0; i < closeStructures.Count; i++) AddStructure(closeStructures[i].HitStructure);
        var roadRadius = _structureMaxExtent + SnappingConfig.RoadCollisionRadius;
        foreach (var segmentId in roadGraphDataReader.GetSegmentsAt(worldFingerPosition.ToXz(), roadRadius, RoadGraphViewType.Default))
            AddRoad(segmentId);

        var lineCount = 0;
        var colliderCount = 0;
        foreach (var collection in _lineCollections)
        {
            lineCount += collection.Lines.Count;
            colliderCount += collection.Colliders.Count;
        }

#if DEBUG_STRUCTURE_SNAPPING
        DebugDrawLines();
#endif
        var placements = _ecsSnappingCalculator.CalculateSnapping(worldFingerPosition, _lineCollections, lineCount, colliderCount, size);
        _resultList.Clear();
        for (var i = 0; i < placements.Count; i++)
            if (IsNearFinger(placements[i])) _resultList.Add(ToEvaluation(placements[i]));
        return _resultList;
    }

    /// <summary>Draws the last evaluation for one frame: snap lines in blue, their normals in white and colliders in magenta.</summary>
    public void DebugDrawLines()
    {
        foreach (var collection in _lineCollections)
        {
            foreach (var (from, to, fromNormal, toNormal) in collection.Lines)
            {
                DebugLines.Draw(from, to, Color.Blue);
                DebugLines.Draw(from, from + Vectors.Normalize(fromNormal) * DebugNormalLength, Color.White);
                DebugLines.Draw(to, to + Vectors.Normalize(toNormal) * DebugNormalLength, Color.White);
            }

            foreach (var (from, to) in collection.Colliders) DebugLines.Draw(from, to, new Color(1, 0, 1));
        }
    }

    /// <summary>
    /// False when a plot is taken and the structure would jump to one that the player does not point at, such as the one behind it.
    /// </summary>
    private bool IsNearFinger(in SnappingPosition placement)
    {
        var margin = SnappingConfig.MaxPlotDistanceToFinger;
        if (float.IsPositiveInfinity(margin)) return true;
        if (!_lineCollectionToRoadId.ContainsKey(placement.CollectionId)) margin = 0;
        var finger = Vector3.Transform(_worldFingerPosition - placement.Position, Quaternion.Conjugate(placement.Rotation));
        return MathF.Abs(finger.X) <= _halfStructureCollisionSize.X + margin &&
               finger.Z <= _halfStructureCollisionSize.Z + margin && finger.Z >= -_halfStructureCollisionSize.Z;
    }

    private StructureSnappingEvaluation ToEvaluation(in SnappingPosition placement) => StructureSnappingEvaluation.SnapAt(
        placement.Position,
        placement.Rotation,
        _lineCollectionToRoadId.TryGetValue(placement.CollectionId, out var segmentId) ? segmentId : null,
        _lineCollectionToStructureId.TryGetValue(placement.CollectionId, out var structureId) ? structureId : null,
        placement.LineSnapPosition,
        placement.LineSnapNormal,
        placement.Weight,
        nameof(StructureLineSnappingMethod));

    private void ReleaseCollections()
    {
        foreach (var collection in _lineCollections)
        {
            collection.Clear();
            _listObjectPool.Free(collection);
        }

        _lineCollections.Clear();
        _lineCollectionToStructureId.Clear();
        _lineCollectionToRoadId.Clear();
    }

    private SnappingLineCollection AddCollection<TId>(float weightMultiplier, Dictionary<int, TId> sources, TId source)
    {
        var collection = _listObjectPool.Get();
        collection.Init(weightMultiplier);
        sources.Add(_lineCollections.Count, source);
        _lineCollections.Add(collection);
        return collection;
    }

    private void AddStructure(StructureId id)
    {
        if (StructuresDataReader.GetStructureConfig(id) is not { } config) return;
        var collection = AddCollection(SnappingConfig.StructureSnapWeightMultiplier, _lineCollectionToStructureId, id);
        var structure = StructuresDataReader.GetStructure(id);
        var size = config.GetSize(StructuresGlobalConfig.TileSizeInMetres);

        var plot = Quadrilateral.CreateRectangle(structure.Position, structure.Rotation, size.X, size.Z);
        var margin = SnappingConfig.StructureSnapSize;
        AddSnapInWindow(collection, plot.BottomLeft, plot.BottomRight, plot.BottomLeftNormal, plot.BottomRightNormal, margin);
        AddSnapInWindow(collection, plot.BottomRight, plot.TopRight, plot.RightBottomNormal, plot.RightTopNormal, margin);
        AddSnapInWindow(collection, plot.TopRight, plot.TopLeft, plot.TopRightNormal, plot.TopLeftNormal, margin);
        AddSnapInWindow(collection, plot.TopLeft, plot.BottomLeft, plot.LeftTopNormal, plot.LeftBottomNormal, margin);

        // A neighbour far above or below the finger keeps candidates at a distance.
        var heightSeparation = MathF.Abs(_worldFingerPosition.Y - structure.Position.Y) * StructuresGlobalConfig.HeightSnapSeparationMultiplier;
        var growth = heightSeparation - SnappingConfig.StructureColliderNegativeOffset;
        var solid = Quadrilateral.CreateRectangle(structure.Position, structure.Rotation, size.X + growth, size.Z + growth);
        collection.AddCollider(solid.BottomLeft, solid.BottomRight);
        collection.AddCollider(solid.BottomRight, solid.TopRight);
        collection.AddCollider(solid.TopRight, solid.TopLeft);
        collection.AddCollider(solid.TopLeft, solid.BottomLeft);
        collection.AddCollider((solid.TopLeft + solid.BottomLeft) / 2, (solid.TopRight + solid.BottomRight) / 2);
    }

    private void AddRoad(SegmentId segmentId)
    {
        var segment = roadGraphDataReader.GetSegment(segmentId, RoadGraphViewType.Default);
        var config = Assets.GetFromCache<RoadConfig>(segment.RoadResourceRef.Get().ConfigFile!) ??
                     throw new InvalidOperationException($"Could not retrieve config for road {segment}");
        var left = AddCollection(SnappingConfig.RoadSnapWeightMultiplier, _lineCollectionToRoadId, segmentId);
        var right = AddCollection(SnappingConfig.RoadSnapWeightMultiplier, _lineCollectionToRoadId, segmentId);
        var areas = roadGraphDataReader.GetRoadArea(
            segment.FirstPoint, segment.LastPoint, config.Width, true, true, RoadGraphViewType.Default, Vector3.Zero);
        if (areas is not { Count: > 0 }) return;

        var margin = SnappingConfig.RoadSnapSize;
        for (var i = 0; i < areas.Count; i++)
        {
            var area = areas[i];
            AddSnapInWindow(left, area.BottomLeft, area.TopLeft, area.LeftBottomNormal, area.LeftTopNormal, margin);
            AddSnapInWindow(right, area.BottomRight, area.TopRight, area.RightBottomNormal, area.RightTopNormal, margin);

            // The end pieces reach across a junction, where full-length colliders would block the opposite side of the street.
            if (i == 0 || i == areas.Count - 1) continue;
            AddRoadCollider(right, area.BottomRight, area.TopRight, area.RightBottomNormal, area.RightTopNormal);
            AddRoadCollider(left, area.BottomLeft, area.TopLeft, area.LeftBottomNormal, area.LeftTopNormal);
        }

        AddEndCaps(segmentId, left, right, areas[0], areas[^1]);
    }

    private void AddRoadCollider(SnappingLineCollection collection, Vector3 from, Vector3 to, Vector3 fromNormal, Vector3 toNormal)
    {
        if (!IsLineInExtendedStructureBounds(from, to, SnappingConfig.RoadCollisionRadius + SnappingConfig.RoadAdditionalColliderSize)) return;
        var inset = SnappingConfig.RoadColliderNegativeOffset;
        collection.AddCollider(from - fromNormal * inset, to - toNormal * inset);
    }

    /// <summary>At a dead end the normals fan out, so that a structure swings around the end of the road.</summary>
    private void AddEndCaps(
        SegmentId segmentId, SnappingLineCollection left, SnappingLineCollection right, in Quadrilateral first, in Quadrilateral last)
    {
        if (roadGraphDataReader.GetNodesOfSegment(segmentId, out _, RoadGraphViewType.Default) is not ({ } start, { } end)) return;
        var startsDead = roadGraphDataReader.GetNode(start).Segments.Count == 1;
        AddEndColliders(left, first.TopLeft, first.TopRight, (first.BottomLeft + first.BottomRight) / 2, first.BottomLeftNormal, startsDead);
        if (startsDead)
        {
            AddSnapInWindow(left, first.BottomLeft, first.BottomRight, (first.BottomLeftNormal + first.LeftBottomNormal) / 2,
                (first.BottomRightNormal + first.RightBottomNormal) / 2, SnappingConfig.RoadSnapSize);
        }

        var endsDead = roadGraphDataReader.GetNode(end).Segments.Count == 1;
        AddEndColliders(right, last.BottomLeft, last.BottomRight, (last.TopLeft + last.TopRight) / 2, last.TopLeftNormal, endsDead);
        if (endsDead)
        {
            AddSnapInWindow(right, last.TopLeft, last.TopRight, (last.TopLeftNormal + last.LeftTopNormal) / 2,
                (last.TopRightNormal + last.RightTopNormal) / 2, SnappingConfig.RoadSnapSize);
        }
    }

    /// <summary>
    /// Outlines an end piece up to its node, and the round cap of a dead end. Without these a structure snapped to another
    /// road could stand on it.
    /// </summary>
    private void AddEndColliders(
        SnappingLineCollection collection, Vector3 innerLeft, Vector3 innerRight, Vector3 tip, Vector3 outwards, bool isDeadEnd)
    {
        var halfWidth = Vector3.Distance(innerLeft, innerRight) / 2;
        var inset = SnappingConfig.RoadColliderNegativeOffset;
        var radius = halfWidth - inset;
        var toLeft = Vectors.Normalize(innerLeft - innerRight);
        var node = tip - outwards * halfWidth;
        var previous = node + toLeft * radius;
        collection.AddCollider(innerLeft - toLeft * inset, previous);
        collection.AddCollider(innerRight + toLeft * inset, node - toLeft * radius);
        if (!isDeadEnd) return;
        for (var i = 1; i <= CapColliderCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / CapColliderCount);
            var point = node + (toLeft * cos + outwards * sin) * radius;
            collection.AddCollider(previous, point);
            previous = point;
        }
    }

    private void AddSnapInWindow(SnappingLineCollection collection, Vector3 from, Vector3 to, Vector3 fromNormal, Vector3 toNormal, float margin)
    {
        if (IsLineInExtendedStructureBounds(from, to, margin)) collection.AddSnap(from, to, fromNormal, toNormal);
    }

    /// <summary>Samples the line at both ends and at intervals no longer than the margin.</summary>
    private bool IsLineInExtendedStructureBounds(Vector3 from, Vector3 to, float margin)
    {
        var intervals = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(from, to) / MathF.Max(margin, MinSampleSpacing)));
        for (var i = 0; i <= intervals; i++)
            if (IsPointInExtendedStructureBounds(Vector3.Lerp(from, to, i / (float)intervals), margin)) return true;
        return false;
    }

    private bool IsPointInExtendedStructureBounds(Vector3 point, float margin)
    {
        var distanceSquared = Vector3.DistanceSquared(_worldFingerPosition, point);
        switch (SnappingConfig.SnapType)
        {
            case SnapType.RectangleAroundFinger:
                return IsInBox(point, _worldFingerPosition, Quaternion.Identity, _halfStructureCollisionSize, margin);
            case SnapType.CircleAroundFinger:
                var radius = _structureMaxExtent / 2 + margin;
                return distanceSquared < radius * radius;
            default:
                var reach = _structureMaxExtent / 2 + SnappingConfig.MaxSnapDistanceToFinger;
                return distanceSquared <= reach * reach &&
                       IsInBox(point, _beingPlacedStructurePosition, _beingPlacedStructureRotation, _halfStructureCollisionSize, margin);
        }
    }
}

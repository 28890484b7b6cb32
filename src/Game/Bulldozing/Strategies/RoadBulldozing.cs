using Korvex.Engine.Physics;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Core.Bulldozing.Services.BulldozingStrategies;

/// <summary>Removes whole road segments.</summary>
public sealed class RoadBulldozing(IRoadService roadService) : IBulldozingStrategy
{
    private const float SampleStep = MathF.PI / 4;

    private readonly RoadGraphDataReader _roadGraphDataReader = DataReaders.Cache.Require<RoadGraphDataReader>();
    private readonly BulldozingGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<BulldozingGlobalConfig>();
    private readonly int _terrainMask = TouchUtils.TerrainLayerMask;

    public BulldozingTypes BulldozingType => BulldozingTypes.Roads;

    /// <summary>A road hides nothing.</summary>
    public bool IsSeen(Vector3 from, Vector3 to) => false;

    public bool TryBulldoze(Vector3 from, Vector3 to) =>
        PhysicsQueries.Raycast(from, to - from, out var hit, layerMask: _terrainMask) && BulldozeClosestRoad(hit.Position);

    /// <summary>Tests 45 points on the brush's sphere, so it reaches roads up to twice the radius away.</summary>
    public void TryBulldozeAround(Vector3 position)
    {
        var radius = _config.BulldozingBrushRadius;
        if (!IsWithin(_roadGraphDataReader.FindClosestPoint(position, RoadGraphViewType.Default), 2 * radius)) return;
        for (var longitude = 0; longitude <= 8; longitude++)
        {
            var (sinPhi, cosPhi) = MathF.SinCos(longitude * SampleStep);
            for (var latitude = 0; latitude <= 4; latitude++)
            {
                var (sinTheta, cosTheta) = MathF.SinCos(latitude * SampleStep);
                BulldozeClosestRoad(position + new Vector3(sinTheta * cosPhi, sinTheta * sinPhi, cosTheta) * radius);
            }
        }
    }

    [CheatCommand("BulldozeAllRoads", "This cheat will bulldoze all current placed roads", CheatCategories.BULLDOZE, GameArea.Global)]
    public void BulldozeAll()
    {
        BulldozeRoadsAtFixedOnes();
        roadService.DestroyAllRoads();
    }

    /// <summary>True when a road's centre line is within the brush radius. The closest segment is returned in either case.</summary>
    public bool CanBulldozeRoad(Vector3 position, RoadGraphViewType viewType, out PointId closestPointId, out SegmentId segmentId)
    {
        var closest = _roadGraphDataReader.FindClosestPoint(position, viewType);
        var isInReach = IsWithin(closest, _config.BulldozingBrushRadius);
        closestPointId = isInReach ? closest.ClosestPointId : PointId.INVALID;
        segmentId = closest.SegmentId;
        return isInReach;
    }

    private static bool IsWithin(in RoadProximityEvaluation closest, float reach) => closest.IsValid && closest.SplineDistanceSquared <= reach * reach;

    /// <summary>Removed one by one, they leave no joints behind in the land's own street. Removing all at once merges nothing there.</summary>
    private void BulldozeRoadsAtFixedOnes()
    {
        var roads = _roadGraphDataReader.GetAllNodes()
            .Select(node => _roadGraphDataReader.GetNode(node).Segments)
            .Where(static entries => entries.Exists(static entry => entry.SegmentId.PlacementSource != PlacementSource.UserSpace))
            .SelectMany(static entries => entries.Select(static entry => entry.SegmentId))
            .ToList();
        foreach (var road in roads)
        {
            if (_roadGraphDataReader.HasSegment(road, RoadGraphViewType.Default))
                roadService.DestroySegment(road, RoadGraphViewType.Default, true, true);
        }
    }

    private bool BulldozeClosestRoad(Vector3 position)
    {
        if (!CanBulldozeRoad(position, RoadGraphViewType.Default, out _, out var segmentId)) return false;
        roadService.DestroySegment(segmentId, RoadGraphViewType.Default, true, true);
        return !_roadGraphDataReader.HasSegment(segmentId, RoadGraphViewType.Default);
    }
}

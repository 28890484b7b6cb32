using System.Collections;
using System.Runtime.InteropServices;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.TimeUtils;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Services;

/// <summary>A prop chosen by the placer. The rotation is in Euler degrees; the address is the asset key of the config.</summary>
public readonly record struct NaturePropPlacement(
    Vector3 Position, Vector3 Rotation, float Scale, INaturePropConfig NaturePropConfig, string NaturePropConfigAddress);

/// <summary>Chooses props and free positions inside the brush circle, one batch per tick of a stroke.</summary>
public sealed class NaturePropsPlacer : PropPlacerBase<NatureBrushConfig, NaturePropConfig, INaturePropConfig>
{
    private readonly IAreaDataReader _areaDataReader = DataReaders.Cache.Require<IAreaDataReader>();
    private readonly NatureBrushDataReader _natureBrushDataReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly TerrainDataReader _terrainDataReader = DataReaders.Cache.Require<TerrainDataReader>();

    private readonly NatureBrushGlobalConfig _globalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<NatureBrushGlobalConfig>();

    // A circle of 1.25 cells contains at least one wherever it lies. The cells are slightly larger than the configured size.
    private readonly float _smallestTestableRadius =
        1.3f * DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<AreaFlagsGlobalConfig>().AreaFlagsMapResolution;

    private readonly IRoutineRunner _routineRunner = QuendelContainer.Get<IRoutineRunner>();
    private readonly List<NaturePropPlacement> _latestPlacements = [];
    private RoutineHandle? _timer;
    private int _propsPerPaint = 1;
    private bool _isStrokeActive;
    private bool _canPaint;

    /// <summary>The number of placement attempts in one tick.</summary>
    public static int GetPropsPerPaint(NatureBrushConfig brush, NatureBrushGlobalConfig globalConfig)
    {
        if (globalConfig.FixedPropCountPerStroke) return (int)MathF.Ceiling(brush.Strength * globalConfig.PropCountPerStroke);
        var area = brush.Radius * brush.Radius * MathF.PI;
        return (int)MathF.Min(MathF.Ceiling(brush.Strength * globalConfig.BrushAreaToPropCount * area), globalConfig.GlobalMaxPropsPerStroke);
    }

    /// <summary>Loads a brush ahead of its first stroke. A click would otherwise be over before the props have arrived.</summary>
    public void Preload(ResourceRef<BrushResource> brushResource)
    {
        if (!_isStrokeActive && brushResource.IsValid()) LoadBrushAndProps(brushResource);
    }

    /// <summary>The first tick is due as soon as the brush has loaded.</summary>
    public void BeginPlacement(ResourceRef<BrushResource> brushResource)
    {
        StopPlacement();
        _isStrokeActive = true;
        LoadBrushAndProps(brushResource, OnBrushLoaded);
    }

    /// <summary>The placements of one tick; empty when no tick is due. Valid until the next call.</summary>
    public ReadOnlySpan<NaturePropPlacement> GetPropsAround(Vector3 position)
    {
        if (!_canPaint || Brush is not { } brush) return [];
        _canPaint = false;
        _latestPlacements.Clear();
        for (var i = 0; i < _propsPerPaint; i++) TryPlaceProp(position, brush);
        return CollectionsMarshal.AsSpan(_latestPlacements);
    }

    public void StopPlacement()
    {
        if (_timer is not null) _routineRunner.StopRoutine(_timer);
        _timer = null;
        _isStrokeActive = false;
        _canPaint = false;
    }

    private static Vector3 RandomRotation(INaturePropRandomRotation range) => range.RandomRotation
        ? new Vector3(
            range.ActiveXRotation ? GlobalRandom.Range(range.MinXRotation, range.MaxXRotation) : 0,
            range.ActiveYRotation ? GlobalRandom.Range(range.MinYRotation, range.MaxYRotation) : 0,
            range.ActiveZRotation ? GlobalRandom.Range(range.MinZRotation, range.MaxZRotation) : 0)
        : Vector3.Zero;

    private static float RandomScale(INaturePropRandomScale range) =>
        range.RandomScale ? GlobalRandom.Range(1 - range.ScaleDeviation, 1 + range.ScaleDeviation) : 1;

    private void OnBrushLoaded(NatureBrushConfig brush)
    {
        if (!_isStrokeActive) return;
        _canPaint = true;
        _propsPerPaint = GetPropsPerPaint(brush, _globalConfig);
        _timer = _routineRunner.StartRoutine(RunTimer());
    }

    private IEnumerator RunTimer()
    {
        var elapsed = 0f;
        while (true)
        {
            yield return null;
            if (_canPaint) continue;
            elapsed += TimeUtils.DeltaTime;
            if (elapsed < _globalConfig.StrokeInterval) continue;
            _canPaint = true;
            elapsed = 0;
        }
    }

    private void TryPlaceProp(Vector3 center, NatureBrushConfig brush)
    {
        if (GetNextProp() is not ({ } config, var key)) return;

        // A ball projected onto the ground is denser in the middle, which gives a stroke soft edges.
        var offset = GlobalRandom.InsideUnitSphere() * brush.Radius;
        var position = new Vector3(center.X + offset.X, 0, center.Z + offset.Y);
        position.Y = _terrainDataReader.GetTerrainHeightAt(position);
        var rotation = RandomRotation(config.RandomRotation);
        var scale = RandomScale(config.RandomScale);
        var footprint = scale * config.SizeRadius;
        if (brush.Radius == 0)
        {
            // A smaller circle may contain no cell and then counts as taken. A wide brush has other places to try, a single prop has not.
            footprint = MathF.Max(footprint, _smallestTestableRadius);
            if (IsInsideAnotherProp(position, config.SizeRadius)) return;
        }

        var spacing = footprint + _globalConfig.MaxDensitySeparationDistance * (1 - brush.Density);

        // AnyFlagSet is true when every cell in the circle has no flags but the given ones. A small circle may miss the cell around its
        // centre.
        var hasRoom = !_areaDataReader.AnySameFlagSet(position, AreaFlags.Road, false) &&
                      _areaDataReader.AnyFlagSet(position, footprint, AreaFlags.Free, true) &&
                      _areaDataReader.AnyFlagSet(position, spacing, ~AreaFlags.NatureProp, true);
        if (hasRoom && !OverlapsLatestPlacements(position, spacing))
            _latestPlacements.Add(new NaturePropPlacement(position, rotation, scale, config, key));
    }

    /// <summary>A small prop may mark no cell of the area grid, and a click lasts several ticks.</summary>
    private bool IsInsideAnotherProp(Vector3 position, float radius)
    {
        foreach (var other in _natureBrushDataReader.GetAllNatureProps())
            if (Vector2.Distance(other.Position.ToXz(), position.ToXz()) < radius) return true;
        return false;
    }

    /// <summary>The props of the current tick are not in the area grid yet.</summary>
    private bool OverlapsLatestPlacements(Vector3 position, float spacing)
    {
        foreach (var other in _latestPlacements)
            if (Vector3.Distance(position, other.Position) < other.NaturePropConfig.SizeRadius + spacing) return true;
        return false;
    }
}

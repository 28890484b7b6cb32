using Korvex.Engine.Entities;
using Korvex.Engine.Physics;
using Korvex.Landscape;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>
/// A generated fence below a <see cref="PlantedLand"/>: through given points, or else around the rim of the board, where it
/// leaves gaps for streets, water and peaks.
/// </summary>
public sealed class LandFence : Component
{
    private const float PostRoom = 0.5f;

    [Authored] private FenceAsset? _fenceAsset;

    /// <summary>In world space; repeat the first to close the fence. Groves keep clear of it.</summary>
    [Authored] private List<Vector3> _points = [];

    /// <summary>The distance between corners. Short edges follow the ground and the curve of the rim.</summary>
    [Authored] private float _spacing = 3;

    /// <summary>The distance from the rim.</summary>
    [Authored] private float _inset = 1.4f;

    /// <summary>The rim fence leaves out ground above this height.</summary>
    [Authored] private float _maxHeight = 1000;

    /// <summary>Multiplies the colours of the pieces.</summary>
    [Authored] private Color _color = Color.White;

    private Entity _entity;

    protected override void OnStarted()
    {
        if (IsMissing(_fenceAsset) || Owner.GetComponentInParent<PlantedLand>() is not { } land || _spacing <= 0)
        {
            EngineLog.Error("A land fence needs a fence type, a positive spacing and a PlantedLand above it.", this);
            return;
        }

        var world = EntityWorld.Default;
        _entity = _fenceAsset.CreateEntity(world, Vector3.Zero, Quaternion.Identity, Layers.Scenery);
        world.Get<EntityBuffer<FenceShapeCorners>>(_entity).AddRange(_points.Count > 0 ? AlongPoints(land) : AlongRim(land));
        if (_color == Color.White) return;
        Tint();
        _fenceAsset.Updated += Tint;
    }

    protected override void OnDestroyed()
    {
        _fenceAsset?.Updated -= Tint;
        GenerateFenceJobSystem.DestroyPieces(EntityWorld.Default, _entity);
        EntityWorld.Default.Destroy(_entity);
    }

    private void Tint() => ApplyColorVariationSystem.Request(EntityWorld.Default, _entity, _color);

    private List<FenceShapeCorners> AlongRim(PlantedLand land)
    {
        var points = land.SampleRim(_inset, _spacing);
        var corners = new List<FenceShapeCorners>(points.Length);
        for (var i = 0; i < points.Length; i++)
        {
            var isHole = points[i].Y > _maxHeight || land.IsRimBlocked(points[i]) || land.IsRimBlocked(points[(i + 1) % points.Length]);
            corners.Add(new FenceShapeCorners(points[i], isHole));
        }

        return corners;
    }

    private List<FenceShapeCorners> AlongPoints(PlantedLand land)
    {
        var corners = new List<FenceShapeCorners>();
        for (var side = 1; side < _points.Count; side++)
        {
            var count = Math.Max(1, (int)MathF.Round(Vector3.Distance(_points[side - 1], _points[side]) / _spacing));
            for (var i = 0; i < count; i++)
                corners.Add(new FenceShapeCorners(PlantedLand.OnGround(Vector3.Lerp(_points[side - 1], _points[side], i / (float)count)), IsHole: false));
        }

        if (!Vectors.Same(_points[0], _points[^1])) corners.Add(new FenceShapeCorners(PlantedLand.OnGround(_points[^1]), IsHole: true));
        foreach (var corner in corners) land.Occupy(corner.Position, PostRoom);
        return corners;
    }
}

using Korvex.Engine.Entities;
using Korvex.Engine.Physics;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>An authored corner of a fence, as local x and z.</summary>
public sealed class FenceCorner(Vector2 position, bool isHole = false)
{
    [Authored] private Vector2 _position = position;
    [Authored] private bool _isHole = isHole;

    public FenceCorner()
        : this(Vector2.Zero)
    {
    }

    public Vector2 Position => _position;

    /// <summary>The edge from this corner to the next stays open.</summary>
    public bool IsHole => _isHole;

    public static implicit operator (Vector2 Position, bool IsHole)(FenceCorner corner) => (corner._position, corner._isHole);

    public FenceShapeCorners GetAsComponent() => new(new Vector3(_position.X, 0, _position.Y), _isHole);
}

/// <summary>
/// The outline of a fence in a template. When the template is converted to entities, each of its instances generates the
/// fence. In a scene it does nothing unless it is in edit mode.
/// </summary>
public sealed class FenceGenerator : Component, IConvertsToEntity
{
    [Authored] private FenceAsset? _fenceAsset;
    [Authored] private List<FenceCorner> _positions = [new(new(-10, 10)), new(new(-10, -10)), new(new(10, -10)), new(new(10, 10), isHole: true)];

    /// <summary>For development scenes: shows the fence at once, with a child object that moves each corner.</summary>
    [Authored] private bool _isEditMode;

    private readonly List<(Transform Control, Vector3 LastPosition)> _playmodeControls = [];
    private Entity _entity;

    public FenceAsset? FenceAsset => _fenceAsset;

    public IReadOnlyList<FenceCorner> Positions => _positions;

    // Entities on layer 0 are not drawn.
    internal int RenderLayer => Owner.Layer == Layers.Default ? Layers.Scenery : Owner.Layer;

    internal void AddCorners(EntityWorld world, Entity entity) =>
        world.Get<EntityBuffer<FenceShapeCorners>>(entity).AddRange(_positions.Select(static corner => corner.GetAsComponent()));

    void IConvertsToEntity.OnConverted(EntityConversion conversion) => FenceGeneratorConversion.Convert(this, conversion);

    protected override void OnCreated()
    {
        if (IsMissing(_fenceAsset))
        {
            QuendelLogger.Instance.Error("Cannot create Fence-Entity: Asset is NULL");
            return;
        }

        if (!_isEditMode) return;
        _entity = _fenceAsset.CreateEntity(EntityWorld.Default, Transform.Position, Transform.Rotation, RenderLayer);
        AddCorners(EntityWorld.Default, _entity);
        for (var i = 0; i < _positions.Count; i++)
        {
            var control = new SceneObject($"PositionControl {i}");
            control.SetParent(Owner, keepWorldPlacement: false);
            control.Transform.LocalPosition = _positions[i].GetAsComponent().Position;
            _playmodeControls.Add((control.Transform, control.Transform.LocalPosition));
        }
    }

    protected override void OnUpdate()
    {
        var hasMoved = _playmodeControls.Exists(static pair => !Vectors.Same(pair.Control.LocalPosition with { Y = 0 }, pair.LastPosition));
        if (!hasMoved || !EntityWorld.Default.Has<FenceInfo>(_entity)) return;
        var corners = EntityWorld.Default.Get<EntityBuffer<FenceShapeCorners>>(_entity);
        for (var i = 0; i < _playmodeControls.Count; i++)
        {
            var control = _playmodeControls[i].Control;
            var position = control.LocalPosition with { Y = 0 };
            _playmodeControls[i] = (control, position);
            corners[i] = new FenceShapeCorners(position, _positions[i].IsHole);
        }

        EntityWorld.Default.Set<GenerateFenceTag>(_entity);
    }

    protected override void OnDestroyed()
    {
        if (_entity == Entity.None) return;
        GenerateFenceJobSystem.DestroyPieces(EntityWorld.Default, _entity);
        EntityWorld.Default.Destroy(_entity);
    }
}

/// <summary>Turns the generator of a template into a fence entity, of which only the instances are generated.</summary>
internal static class FenceGeneratorConversion
{
    public static void Convert(FenceGenerator generator, EntityConversion conversion)
    {
        var asset = generator.FenceAsset;
        if (EngineObject.IsMissing(asset)) return;
        var world = conversion.World;
        var entity = conversion.EntitiesOf(generator.Owner)[0];
        asset.AttachToEntity(entity, world, generator.Transform.Position.Y, generator.RenderLayer);
        generator.AddCorners(world, entity);
        world.Set<Template>(entity);
        world.Set<GenerateFenceTag>(entity);
    }
}

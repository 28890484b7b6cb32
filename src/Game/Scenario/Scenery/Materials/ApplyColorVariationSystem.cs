using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario;

/// <summary>A colour that is still to be applied to an entity and its direct children.</summary>
public readonly record struct ColorVariationInfo(Color Value);

/// <summary>Tints entities by swapping their material for a copy. Equal colours share a copy, and so a draw call.</summary>
public sealed class ApplyColorVariationSystem : EntitySystem
{
    private readonly Dictionary<(Material Source, Color Color), Material> _materialRegistry = [];
    private readonly List<Entity> _entities = [];

    public override int Order => SystemOrder.Appearance;

    /// <summary>Adds the component, and this system if the world lacks it.</summary>
    public static void Request(EntityWorld world, Entity entity, Color color)
    {
        world.System<ApplyColorVariationSystem>();
        world.Set(entity, new ColorVariationInfo(color));
    }

    public Material GetMaterial(Material source, Color color)
    {
        if (_materialRegistry.TryGetValue((source, color), out var copy)) return copy;
        copy = new Material(source);
        copy.Values.SetColor(SetColorVariation.PROPERTYID_COLOR_VARIATION, color);
        _materialRegistry[(source, color)] = copy;

        // A child with its own component is tinted twice, and must not get a copy of the copy.
        _materialRegistry[(copy, color)] = copy;
        return copy;
    }

    protected override EntityQuery CreateQuery() => World.Query(typeof(ColorVariationInfo));

    protected override void OnUpdate()
    {
        Query.CopyTo(_entities);
        foreach (var entity in _entities)
        {
            var color = World.Get<ColorVariationInfo>(entity).Value;
            Convert(entity, color);
            if (World.Has<Children>(entity))
            {
                foreach (var child in World.Get<Children>(entity).Entities) Convert(child, color);
            }

            World.Remove<ColorVariationInfo>(entity);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var copy in _materialRegistry.Values.Distinct()) EngineObject.DestroyNow(copy);
        _materialRegistry.Clear();
    }

    private void Convert(Entity entity, Color color)
    {
        if (!World.Has<RenderMesh>(entity)) return;
        var mesh = World.Get<RenderMesh>(entity);
        World.Set(entity, mesh with { Material = GetMaterial(mesh.Material, color) });
    }
}

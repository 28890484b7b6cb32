using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>
/// Makes entities from a tree of scene objects: one for each active object, one more for each further part of its mesh.
/// They are a linked group whose first entry stands for the tree's root.
/// </summary>
public sealed class EntityConversion
{
    private readonly Dictionary<SceneObject, List<Entity>> _made = [];
    private readonly List<Entity> _group = [];

    private EntityConversion(EntityWorld world) => World = world;

    public EntityWorld World { get; }

    /// <returns>The root's entity. It stands where the object stands.</returns>
    public static Entity Convert(SceneObject root, EntityWorld world)
    {
        var conversion = new EntityConversion(world);
        var place = root.Transform;
        var entity = conversion.Add(root, new EntityTransform(place.Position, place.Rotation, place.Scale), null);
        world.Set(entity, new LinkedGroup([.. conversion._group]));
        foreach (var made in conversion._made.Keys)
            conversion.AddDetail(made);
        foreach (var made in conversion._made.Keys)
        {
            foreach (var component in made.Components)
            {
                if (component is IConvertsToEntity converts) converts.OnConverted(conversion);
            }
        }

        return entity;
    }

    /// <summary>The entities made from an object; the first stands for the object itself. None for an inactive one.</summary>
    public IReadOnlyList<Entity> EntitiesOf(SceneObject source) => _made.TryGetValue(source, out var made) ? made : [];

    private Entity Add(SceneObject source, EntityTransform place, Entity? parent)
    {
        var entity = Create(source, place, parent);
        if (source.GetComponent<MeshRenderer>() is { Enabled: true, Mesh: { } mesh } renderer)
            AddLook(source, renderer, mesh, entity);

        foreach (var child in source.Children)
        {
            var transform = child.Transform;
            if (child.IsActive)
                Add(child, new EntityTransform(transform.LocalPosition, transform.LocalRotation, transform.LocalScale), entity);
        }

        return entity;
    }

    private Entity Create(SceneObject source, EntityTransform place, Entity? parent)
    {
        var entity = World.Create();
        _group.Add(entity);
        if (!_made.TryGetValue(source, out var made)) _made[source] = made = [];
        made.Add(entity);
        World.Set(entity, place);
        if (parent is { } above) World.Set(entity, new ChildOf(above));
        return entity;
    }

    private void AddLook(SceneObject source, MeshRenderer renderer, Mesh mesh, Entity entity)
    {
        if (source.Layer == 0)
            EngineLog.Error($"{source.Path} is on layer 0, on which entities are not drawn.", source);

        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            var holder = part == 0 ? entity : Create(source, new EntityTransform(Vector3.Zero, Quaternion.Identity), entity);
            World.Set(holder, new RenderMesh(mesh, part, renderer.MaterialOf(part), source.Layer, renderer.CastsShadow));
        }
    }

    private void AddDetail(SceneObject source)
    {
        if (source.GetComponent<DetailGroup>() is not { Enabled: true } detail) return;

        var group = _made[source][0];
        World.Set(group, new EntityDetailGroup(
            new DetailLevels([.. detail.Levels.Select(level => level.Distance)]), Vector3.Zero));
        foreach (var renderer in detail.Levels.SelectMany(level => level.Renderers).Distinct())
        {
            var mask = 0;
            for (var level = 0; level < detail.Levels.Count; level++)
                mask |= detail.Levels[level].Renderers.Contains(renderer) ? 1 << level : 0;
            foreach (var entity in EntitiesOf(renderer.Owner))
                World.Set(entity, new EntityDetail(group, mask));
        }
    }
}

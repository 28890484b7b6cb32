/*
 * Turns a tree of scene objects into entities in one depth-first walk, then lets the objects'
 * components add their own data. Convert walks the tree with Add, which creates an object's entity
 * before those of its submeshes and children. Create records each new entity twice: in the group
 * list, which becomes the root's LinkedGroup, and in the per-object lists that EntitiesOf reads.
 * An instance serves a single Convert call.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>
/// Converts a tree of scene objects to entities: one per active object, plus one per additional submesh. They form a linked group
/// whose first member is the tree's root.
/// </summary>
public sealed class EntityConversion
{
    private readonly Dictionary<SceneObject, List<Entity>> _entities = [];
    private readonly List<Entity> _group = [];

    private EntityConversion(EntityWorld world) => World = world;

    public EntityWorld World { get; }

    /// <returns>The root entity, at the object's world transform.</returns>
    public static Entity Convert(SceneObject root, EntityWorld world)
    {
        var conversion = new EntityConversion(world);
        var placement = root.Transform;
        var entity = conversion.Add(root, new EntityTransform(placement.Position, placement.Rotation, placement.Scale), null);
        world.Set(entity, new LinkedGroup([.. conversion._group]));
        // The callbacks wait until the whole tree is converted, so that a component can look up
        // the entities of any object in it through EntitiesOf.
        foreach (var made in conversion._entities.Keys)
        {
            foreach (var component in made.Components)
            {
                if (component is IConvertsToEntity converts) converts.OnConverted(conversion);
            }
        }

        return entity;
    }

    /// <summary>The entities created from an object; the first represents the object itself. Empty for an inactive object.</summary>
    public IReadOnlyList<Entity> EntitiesOf(SceneObject source) => _entities.TryGetValue(source, out var made) ? made : [];

    private Entity Add(SceneObject source, EntityTransform placement, Entity? parent)
    {
        var entity = Create(source, placement, parent);
        if (source.GetComponent<MeshRenderer>() is { Enabled: true, Mesh: { } mesh } renderer)
            AddRenderMeshes(source, renderer, mesh, entity);

        foreach (var child in source.Children)
        {
            var transform = child.Transform;
            // An inactive child is skipped together with its whole subtree; Convert does not test
            // the root this way.
            if (child.IsActive)
                Add(child, new EntityTransform(transform.LocalPosition, transform.LocalRotation, transform.LocalScale), entity);
        }

        return entity;
    }

    private Entity Create(SceneObject source, EntityTransform placement, Entity? parent)
    {
        var entity = World.Create();
        _group.Add(entity);
        if (!_entities.TryGetValue(source, out var made)) _entities[source] = made = [];
        made.Add(entity);
        World.Set(entity, placement);
        // Set after the placement, so that attaching computes the world matrix from both the local
        // transform and the parent.
        if (parent is { } above) World.Set(entity, new ChildOf(above));
        return entity;
    }

    private void AddRenderMeshes(SceneObject source, MeshRenderer renderer, Mesh mesh, Entity entity)
    {
        if (source.Layer == 0)
            EngineLog.Error($"{source.Path} is on layer 0, on which entities are not drawn.", source);

        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            // Part 0 goes on the object's own entity. A mesh with 3 parts adds two children at the
            // identity transform, which therefore follow that entity.
            var holder = part == 0 ? entity : Create(source, new EntityTransform(Vector3.Zero, Quaternion.Identity), entity);
            World.Set(holder, new RenderMesh(mesh, part, renderer.MaterialOf(part), source.Layer, renderer.CastsShadow));
        }
    }
}

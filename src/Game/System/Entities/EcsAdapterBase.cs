using Korvex.Engine.Entities;
using Korvex.Engine.Physics;
using Korvex.Utilities;
using Korvex.Utilities.Scenario.Fence;

namespace Korvex.Vantor.System.Entities;

/// <summary>
/// Base of the adapters that display a domain's objects as entities. Converts scene objects to entity templates, adds
/// colliders, and hides and finds entities.
/// </summary>
public abstract class EcsAdapterBase : IDisposable, PlayModeChangeUtils.IPlayModeEventReceiver
{
    /// <summary>In metres, how far a model may extend beyond its collider. A crown does.</summary>
    private const float ModelReach = 3;

    private readonly Dictionary<SceneObject, Entity> _entityPrototypes = [];

    /// <summary>Far below every scene.</summary>
    public static Vector3 NotVisiblePosition { get; } = new(0f, -10000f, 0f);

    protected EntityWorld EntityManager { get; } = EntityWorld.Default;

    protected EcsRaycasts EcsRaycast { get; } = new();

    protected EcsColliderCast EcsColliderCast { get; } = new();

    /// <summary>Destroys the templates but not their instances.</summary>
    public virtual void Dispose()
    {
        foreach (var prototype in _entityPrototypes.Values) EntityManager.Destroy(prototype);
        _entityPrototypes.Clear();
        GC.SuppressFinalize(this);
    }

    public void OnPlayModeChange(PlayModeChangeUtils.PlayModeStateChange playModeStateChange)
    {
        if (playModeStateChange == PlayModeChangeUtils.PlayModeStateChange.ExitingPlayMode) Dispose();
    }

    /// <summary>The entity template for a scene object, converted once and cached. Its instances become static scenery.</summary>
    /// <param name="source">The object to convert.</param>
    /// <param name="isInstantiated">False for a template or model asset, which is left unchanged.</param>
    protected Entity GetEntityTemplateFrom(SceneObject source, bool isInstantiated)
    {
        if (_entityPrototypes.TryGetValue(source, out var known)) return known;

        var converted = isInstantiated ? source : CopyForConversion(source);
        var tag = converted.GetComponent<AddFrozenTagOnConvert>() ?? converted.AddComponent<AddFrozenTagOnConvert>();
        tag.UseBuildableAreaGuid();
        var prototype = EntityConversion.Convert(converted, EntityManager);
        EntityManager.MakeTemplate(prototype);
        if (!isInstantiated)
        {
            converted.SetActive(false);
            EngineObject.Destroy(converted);
        }

        return _entityPrototypes[source] = prototype;
    }

    /// <summary>Creates an invisible entity with a collider.</summary>
    protected Entity CreateDynamicCollider(Vector3 size, Vector3 position, Quaternion rotation)
    {
        var entity = EntityManager.Create();
        EntityManager.Set(entity, new EntityTransform(position, rotation));
        AddPhysicsCollider(entity, size);
        return entity;
    }

    /// <summary>
    /// Adds a capsule with its base at the entity's origin. Its height scales with the entity, its radius does not.
    /// </summary>
    protected void AddPhysicsCollider(Entity entity, float radius, float height)
    {
        EntityManager.Set(entity, EntityCollider.Capsule(radius, height * EntityManager.Get<EntityTransform>(entity).Scale.X));
        EntityManager.SetKinematic(entity, true);
    }

    /// <summary>Adds a box with its base at the entity's origin.</summary>
    protected void AddPhysicsCollider(Entity entity, Vector3 size)
    {
        EntityManager.Set(entity, EntityCollider.Box(size));
        EntityManager.SetKinematic(entity, true);
    }

    /// <summary>Mixes a colour over the entity and its linked entities.</summary>
    protected void Tint(Entity entity, Color overlay)
    {
        foreach (var member in GroupOf(entity)) EntityManager.Set(member, new EntityTint(overlay));
    }

    /// <summary>Hides the entity and its linked entities. Their colliders stay active.</summary>
    protected void SetInvisible(Entity entity)
    {
        foreach (var member in GroupOf(entity)) SetInvisibleOnEntity(member);
    }

    protected void SetVisible(Entity entity)
    {
        foreach (var member in GroupOf(entity)) SetVisibleOnEntity(member);
    }

    /// <summary>The entity's linked group, and the generated pieces of any fences in it.</summary>
    protected IReadOnlyList<Entity> GroupOf(Entity entity)
    {
        var members = EntityManager.HasBuffer<LinkedGroup>(entity) ? EntityManager.Get<LinkedGroup>(entity).Members : [entity];
        var all = members;
        for (var i = 0; i < members.Count; i++)
        {
            if (EntityManager.Has<FenceInfo>(members[i]) && EntityManager.Has<Children>(members[i]))
                all = [.. all, .. EntityManager.Get<Children>(members[i]).Entities.Where(EntityManager.Has<FenceLodChild>)];
        }

        return all;
    }

    /// <summary>Finds the entity whose model the line meets first, a building as well as a plant.</summary>
    protected bool TryFindSeen(Vector3 from, Vector3 to, out Entity seen)
    {
        seen = default;
        var nearest = float.PositiveInfinity;
        foreach (var candidate in EcsColliderCast.SphereColliderCast(from, to, ModelReach))
        {
            var distance = FindModel(candidate.HitEntity, from, to);
            if (distance >= nearest) continue;
            nearest = distance;
            seen = candidate.HitEntity;
        }

        return float.IsFinite(nearest);
    }

    /// <summary>
    /// True if the line meets what is drawn of the entity and its linked entities. A building's collider is a box as high as the roof ridge, so
    /// much of it is air.
    /// </summary>
    protected bool MeetsModel(Entity entity, Vector3 from, Vector3 to) => float.IsFinite(FindModel(entity, from, to));

    /// <inheritdoc cref="Mesh.FindCrossing"/>
    private float FindModel(Entity entity, Vector3 from, Vector3 to)
    {
        var nearest = float.PositiveInfinity;

        // Called in every frame in which the view is dragged, so it must not allocate an enumerator.
        var members = GroupOf(entity);
        for (var i = 0; i < members.Count; i++)
        {
            if (!EntityManager.Has<RenderMesh>(members[i])) continue;
            var look = EntityManager.Get<RenderMesh>(members[i]);
            if (!Matrix4x4.Invert(EntityManager.Get<LocalToWorld>(members[i]).Matrix, out var toModel)) continue;
            nearest = MathF.Min(nearest, look.Mesh.FindCrossing(Vector3.Transform(from, toModel), Vector3.Transform(to, toModel), look.Part));
        }

        return nearest;
    }

    private static SceneObject CopyForConversion(SceneObject asset)
    {
        var copy = Templates.Instantiate(asset);
        // Imported models are on layer 0, where entities are not drawn.
        var scenery = Layers.IndexOf("Scenery");
        foreach (var renderer in copy.GetComponentsInChildren<Renderer>())
        {
            if (renderer.Owner.Layer == 0) renderer.Owner.Layer = scenery;
        }

        return copy;
    }

    // No camera draws the entities of layer 0.
    private void SetInvisibleOnEntity(Entity entity)
    {
        if (EntityManager.Has<InvisibleComponent>(entity) || !EntityManager.Has<RenderMesh>(entity)) return;
        var look = EntityManager.Get<RenderMesh>(entity);
        EntityManager.Set(entity, new InvisibleComponent(look.Layer));
        EntityManager.Set(entity, look with { Layer = 0 });
    }

    private void SetVisibleOnEntity(Entity entity)
    {
        if (!EntityManager.Has<InvisibleComponent>(entity)) return;
        EntityManager.Set(entity, EntityManager.Get<RenderMesh>(entity) with { Layer = EntityManager.Get<InvisibleComponent>(entity).Layer });
        EntityManager.Remove<InvisibleComponent>(entity);
    }
}

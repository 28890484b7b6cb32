/*
 * Keeps one scene object per nature prop and finds props through physics queries. Instances are
 * put on the scenery layer, to which the queries are limited, and hits are mapped back to ids by
 * the object that owns the collider. Creation and destruction keep the two maps in step. Queries
 * fill fixed buffers and collect the ids in one shared list.
 */
using Korvex.Engine.Physics;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;

/// <summary>
/// Shows nature props as plain scene objects, unrotated and unscaled, for scenes without entities. A query sees at most as many props
/// as its buffer holds. Not used by the game.
/// </summary>
public sealed class SceneObjectNatureBrushViewAdapter(ISceneEntityInstancer instancer) : INatureBrushViewAdapter
{
    private readonly Dictionary<NaturePropId, SceneObject> _objects = [];
    private readonly Dictionary<SceneObject, NaturePropId> _ids = [];
    private readonly Collider[] _colliders = new Collider[50];
    private readonly RayHit[] _hits = new RayHit[256];
    private readonly List<NaturePropId> _found = [];
    private readonly int _sceneryLayer = Layers.IndexOf("Scenery");

    /// <summary>
    /// Physics queries take a bit mask rather than a layer index: index 3, for example, becomes 1
    /// &lt;&lt; 3 = 8.
    /// </summary>
    private int SceneryMask => 1 << _sceneryLayer;

    public SceneObject CreateNatureProp(SceneObject template, NaturePropData data)
    {
        // Replaces an existing instance of the same id, which would otherwise make Add throw
        // below.
        DestroyNatureProp(data.Id);
        var instance = instancer.InstantiateNatureProp(template, data.Position, Quaternion.Identity);
        // Without this layer the masked queries would miss the prop.
        instance.Layer = _sceneryLayer;
        _objects.Add(data.Id, instance);
        _ids.Add(instance, data.Id);
        return instance;
    }

    public void CreateNaturePropWithCollider(SceneObject template, float colliderRadius, float height, NaturePropData data)
    {
        var collider = CreateNatureProp(template, data).AddComponent<CapsuleCollider>();
        collider.Radius = colliderRadius;
        collider.Height = height;
        // Lifts the capsule by half its height so that it stands on the object's origin: a height
        // of 2 puts the centre at 1, and the capsule reaches from 0 to 2.
        collider.Center = Vectors.Up * (height / 2);
    }

    public void DestroyNatureProp(NaturePropId id)
    {
        // The removed entry supplies the key for the second map, so both forget the instance
        // before it is destroyed.
        if (!_objects.Remove(id, out var instance)) return;
        _ids.Remove(instance);
        EngineObject.Destroy(instance);
    }

    /// <summary>Does nothing: props are not tinted when invalid.</summary>
    public void MarkNaturePropInvalid(NaturePropId id)
    {
    }

    public void UnmarkNaturePropInvalid(NaturePropId id)
    {
    }

    public bool TryFindNatureProp(Vector3 from, Vector3 to, out NaturePropId id)
    {
        // Assigned first because the lookup, which would set it, is skipped when the ray hits
        // nothing.
        id = default;
        // Only the one reported hit counts. If it belongs to scenery that is not a prop, the
        // result is false, even with a prop behind it.
        return PhysicsQueries.Raycast(from, to - from, out var hit, Vector3.Distance(from, to), SceneryMask) &&
               _ids.TryGetValue(hit.Collider!.Owner, out id);
    }

    public bool IsNaturePropSeen(Vector3 from, Vector3 to) => TryFindNatureProp(from, to, out _);

    public List<NaturePropId> TryFindNatureProps(Vector3 from, Vector3 to, float radius)
    {
        // The direction is not normalised; the length of the sweep is given separately as the
        // distance.
        var count = PhysicsQueries.SphereCastAll(from, radius, to - from, _hits, Vector3.Distance(from, to), SceneryMask);
        _found.Clear();
        for (var i = 0; i < count; i++) AddFound(_hits[i].Collider!);
        return _found;
    }

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, float radius) =>
        CollectColliders(PhysicsQueries.OverlapSphere(position, radius, _colliders, SceneryMask));

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, Vector3 size, Quaternion rotation) =>
        CollectColliders(PhysicsQueries.OverlapBox(position, size, rotation, _colliders, SceneryMask));

    /// <summary>The objects are destroyed with their scene.</summary>
    public void Dispose()
    {
    }

    private List<NaturePropId> CollectColliders(int count)
    {
        _found.Clear();
        // Entries from count onwards are left over from earlier queries and must not be read.
        for (var i = 0; i < count; i++) AddFound(_colliders[i]);
        return _found;
    }

    private void AddFound(Collider collider)
    {
        // Skips scenery without an id. A prop hit through two colliders is added twice.
        if (_ids.TryGetValue(collider.Owner, out var id)) _found.Add(id);
    }
}

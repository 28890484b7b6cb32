using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>
/// Raycasts, sweeps and overlap tests against scene colliders. Directions need not be normalized, and
/// <see cref="RayHit.Fraction"/> is the distance. Results that do not fit the buffer are dropped; queries do not allocate.
/// </summary>
public static class PhysicsQueries
{
    private static readonly HostValue<SceneColliders> _colliders = new(static () => new SceneColliders());
    private static readonly List<RayHit> _hits = [];

    internal static SceneColliders Colliders => _colliders.Value;

    /// <summary>Finds the nearest hit; the hit is default if there is none.</summary>
    public static bool Raycast(
        Vector3 origin, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layerMask = Layers.DefaultCastMask) =>
        Colliders.Tree.Cast(origin, Vectors.Normalize(direction), maxDistance, layerMask, out hit);

    /// <summary>All hits of a swept sphere, nearest first.</summary>
    /// <returns>The number of hits written.</returns>
    public static int SphereCastAll(
        Vector3 origin, float radius, Vector3 direction, Span<RayHit> buffer,
        float distance, int layerMask = Layers.DefaultCastMask)
    {
        _hits.Clear();
        var end = origin + Vectors.Normalize(direction) * distance;
        Colliders.Tree.Sweep(MovingShape.Sphere(origin, end, radius), layerMask, _hits);
        for (var i = 0; i < _hits.Count; i++)
            _hits[i] = _hits[i] with { Fraction = _hits[i].Fraction * distance };
        return CopyHits(buffer);
    }

    /// <returns>The number of colliders written.</returns>
    public static int OverlapSphere(
        Vector3 position, float radius, Span<Collider> buffer, int layerMask = Layers.DefaultCastMask) =>
        Overlap(MovingShape.Sphere(position, position, radius), buffer, layerMask);

    /// <returns>The number of colliders written.</returns>
    public static int OverlapBox(
        Vector3 center, Vector3 size, Quaternion rotation, Span<Collider> buffer,
        int layerMask = Layers.DefaultCastMask) =>
        Overlap(MovingShape.Box(center, center, size, rotation), buffer, layerMask);

    private static int Overlap(in MovingShape shape, Span<Collider> buffer, int layerMask)
    {
        _hits.Clear();
        Colliders.Tree.Sweep(shape, layerMask, _hits);
        var count = Math.Min(_hits.Count, buffer.Length);
        for (var i = 0; i < count; i++)
            buffer[i] = _hits[i].Collider!;
        return count;
    }

    private static int CopyHits(Span<RayHit> buffer)
    {
        var count = Math.Min(_hits.Count, buffer.Length);
        for (var i = 0; i < count; i++)
            buffer[i] = _hits[i];
        return count;
    }
}

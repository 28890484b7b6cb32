using Korvex.Engine.Physics;

namespace Korvex.Vantor.Utilities;

/// <summary>Finds the first hit of a ray from <see cref="Camera.ScreenRay"/>.</summary>
public static class RayCastExtension
{
    /// <summary>Allocates nothing. The hit is all zero when there is none.</summary>
    public static bool RayCastFirstHitNonAlloc(
        this (Vector3 Origin, Vector3 Direction) thisRay, out RayHit hitInfo, float maxDistance, int layerMask = Layers.DefaultCastMask) =>
        PhysicsQueries.Raycast(thisRay.Origin, thisRay.Direction, out hitInfo, maxDistance, layerMask);
}

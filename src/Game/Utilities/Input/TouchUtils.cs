using Korvex.Engine.Physics;

namespace Korvex.Vantor.Utilities;

/// <summary>Finds the world position under a finger.</summary>
public static class TouchUtils
{
    /// <summary>The terrain layer. If the project has no such layer, the mask hits nothing.</summary>
    public static int TerrainLayerMask => 1 << (Layers.IndexOf("Terrain") & 31);

    /// <param name="screenPosition">In pixels.</param>
    /// <param name="cameraToUse">The camera to cast from.</param>
    /// <param name="layerMask">The layers to hit.</param>
    /// <param name="worldPosition">Zero when nothing was hit.</param>
    public static bool RayCastScreenToWorldPosition(Vector2 screenPosition, Camera cameraToUse, int layerMask, out Vector3 worldPosition)
    {
        var isHit = cameraToUse.ScreenRay(screenPosition).RayCastFirstHitNonAlloc(out var hit, float.PositiveInfinity, layerMask);
        worldPosition = hit.Position;
        return isHit;
    }

    /// <inheritdoc cref="RayCastScreenToWorldPosition"/>
    public static bool RayCastScreenToGroundPosition(Vector2 screenPosition, Camera cameraToUse, out Vector3 worldPosition) =>
        RayCastScreenToWorldPosition(screenPosition, cameraToUse, TerrainLayerMask, out worldPosition);
}

using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.HUD;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>Finds the structure under the pointer.</summary>
public static class StructurePicking
{
    /// <summary>The pin over an unpaid structure counts as part of it. Elsewhere a structure needs ground behind it.</summary>
    public static bool TryFindStructureAt(this IStructuresDataReader reader, Vector2 screenPosition, Camera camera, out StructureId structureId)
    {
        if (TryFindPinAt(screenPosition, camera, out structureId)) return true;
        if (!TryCast(reader, screenPosition, camera, out var hit)) return false;
        structureId = hit.HitStructure;
        return true;
    }

    /// <summary>Finds only a structure whose pin is under the pointer. No building hides a pin.</summary>
    public static bool TryFindPinAt(Vector2 screenPosition, Camera camera, out StructureId structureId)
    {
        structureId = StructureId.INVALID;
        var nearest = float.PositiveInfinity;
        var markers = NotOwnedStructureMarker.Active;
        for (var i = 0; i < markers.Count; i++)
        {
            var marker = markers[i];
            if (!marker.IsAt(screenPosition, camera, out var depth) || depth >= nearest) continue;
            nearest = depth;
            structureId = marker.StructureId;
        }

        return structureId != StructureId.INVALID;
    }

    private static bool TryCast(IStructuresDataReader reader, Vector2 screenPosition, Camera camera, out StructureRaycastResult hit)
    {
        hit = default;
        return TouchUtils.RayCastScreenToGroundPosition(screenPosition, camera, out var ground) &&
               reader.TrySimpleRayCast(camera.Transform.Position, ground, out hit);
    }
}

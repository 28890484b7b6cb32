using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>Finds the structure under the pointer.</summary>
public static class StructurePicking
{
    /// <summary>Finds nothing where the view ray misses the ground.</summary>
    public static bool TryFindStructureAt(this IStructuresDataReader reader, Vector2 screenPosition, Camera camera, out StructureId structureId)
    {
        structureId = StructureId.INVALID;
        if (!TouchUtils.RayCastScreenToGroundPosition(screenPosition, camera, out var ground)) return false;
        if (!reader.TrySimpleRayCast(camera.Transform.Position, ground, out var hit)) return false;
        structureId = hit.HitStructure;
        return true;
    }
}

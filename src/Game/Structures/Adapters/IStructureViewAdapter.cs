using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Structures.Adapters;

/// <summary>Casts against the colliders of placed structures. Result lists are reused by the next cast of the same kind.</summary>
public interface IReadableStructureViewAdapter
{
    bool TrySimpleRayCast(Vector3 from, Vector3 to, out StructureRaycastResult result);

    bool TrySimpleRayCast(Vector3 from, StructureId to, out StructureRaycastResult result);

    bool IsStructureSeen(Vector3 from, Vector3 to);

    IReadOnlyList<StructureColliderCastResult> SphereOverlap(Vector3 position, float radius);

    IReadOnlyList<StructureColliderCastResult> BoxOverlap(Vector3 position, Quaternion rotation, Vector3 size);

    IReadOnlyList<StructureRaycastResult> RayCast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit);

    IReadOnlyList<StructureRaycastResult> RayCast(Vector3 from, Vector3 to);

    bool HasStructure(StructureId structureId);

    void SetPlacedStructureValidShaderFlag(StructureId structureId);
}

/// <summary>Creates, changes and removes the entities of placed structures.</summary>
public interface IWritableStructureViewAdapter
{
    /// <summary>The kind's template must be loaded; otherwise an error is logged and nothing is created.</summary>
    void InstantiateStructure(StructureId structureId, StructureConfig config, Vector3 position, Quaternion rotation);

    void MoveStructure(StructureId structureId, Vector3 worldPosition, Quaternion rotation);

    void DestroyStructure(StructureId structureId);

    /// <summary>A tinted structure keeps its first tint until it is valid again.</summary>
    void SetPlacedStructureInvalidShaderFlag(StructureId structureId, CollisionReason reason);

    /// <summary>The collider stays.</summary>
    void SetStructureInvisible(StructureId structureId);

    void SetStructureVisible(StructureId structureId);
}

/// <summary>The entities that display placed structures and make them hittable.</summary>
public interface IStructureViewAdapter : IReadableStructureViewAdapter, IWritableStructureViewAdapter, IDisposable;

/*
 * Carries the immutable record of one structure, stored or still being dragged. A change of
 * position, type or id means building a new value through one of the copying constructors and
 * writing it back to its dictionary. Json.NET builds it through the marked primary constructor,
 * whose parameter names must keep matching the properties.
 */
using Newtonsoft.Json;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>One structure on the map: its kind and its placement. Compared by id.</summary>
[method: JsonConstructor]
public readonly struct StructureData(
    StructureId id, ResourceRef<StructureResource> resourceRef, Vector3 position, Quaternion rotation, StructureType structureType)
    : IEquatable<StructureData>
{
    /// <summary>
    /// Leaves the id at its default, which is not StructureId.INVALID. Two records built this way
    /// compare equal wherever they stand.
    /// </summary>
    public StructureData(ResourceRef<StructureResource> resourceRef, Vector3 position, Quaternion rotation)
        : this(default, resourceRef, position, rotation, StructureType.PurchasedStructure)
    {
    }

    public StructureData(StructureId id, StructureData old)
        : this(id, old.ResourceRef, old.Position, old.Rotation, old.StructureType)
    {
    }

    public StructureData(Vector3 position, Quaternion rotation, StructureData old)
        : this(old.Id, old.ResourceRef, position, rotation, old.StructureType)
    {
    }

    public StructureData(StructureData old)
        : this(old.Id, old)
    {
    }

    public StructureId Id { get; } = id;

    public ResourceRef<StructureResource> ResourceRef { get; } = resourceRef;

    /// <summary>The pivot on the terrain, in metres.</summary>
    public Vector3 Position { get; } = position;

    public Quaternion Rotation { get; } = rotation;

    public StructureType StructureType { get; } = structureType;

    public static bool operator ==(StructureData left, StructureData right) => left.Equals(right);

    public static bool operator !=(StructureData left, StructureData right) => !left.Equals(right);

    /// <summary>
    /// Only the id counts, so a moved or retyped copy still equals the old one; compare the fields
    /// to detect a change.
    /// </summary>
    public bool Equals(StructureData other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is StructureData other && Equals(other);

    public override int GetHashCode() => Id.GetHashCode();

    public override string ToString() => $"{Id.Index}";
}

/*
 * Carries one prop's placement as an immutable value, so a change means building a new one, which
 * the copying constructors do from an old value with or without a new id. With several
 * constructors present, the attribute tells the JSON reader to use the primary one.
 */
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>One nature prop on the map. Compared by id.</summary>
[method: JsonConstructor]
public readonly struct NaturePropData(NaturePropId id, string? uniqueConfigId, Vector3 position, Vector3 rotation, float scale)
    : IEquatable<NaturePropData>
{
    public NaturePropData(NaturePropId id, NaturePropData old)
        : this(id, old.UniqueConfigId, old.Position, old.Rotation, old.Scale)
    {
    }

    public NaturePropData(NaturePropData old)
        : this(old.Id, old)
    {
    }

    public NaturePropId Id { get; } = id;

    /// <summary>The asset key of its configuration.</summary>
    public string? UniqueConfigId { get; } = uniqueConfigId;

    /// <summary>Its base position on the terrain.</summary>
    public Vector3 Position { get; } = position;

    /// <summary>Angles in degrees.</summary>
    public Vector3 Rotation { get; } = rotation;

    public float Scale { get; } = scale;

    public static bool operator ==(NaturePropData left, NaturePropData right) => left.Equals(right);

    public static bool operator !=(NaturePropData left, NaturePropData right) => !left.Equals(right);

    /// <summary>
    /// Two values with the same id are equal even if position or scale differ, so equality cannot
    /// reveal a changed placement.
    /// </summary>
    public bool Equals(NaturePropData other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is NaturePropData other && Equals(other);

    public override int GetHashCode() => Id.GetHashCode();
}

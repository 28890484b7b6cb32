/*
 * Wraps a GUID as an untyped resource key that compares, hashes and prints by that GUID alone, so
 * ids work as dictionary keys.
 */
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>Identifies a balancing resource of any class. The empty GUID means none.</summary>
[ProtoContract]
public readonly struct ResourceId(Guid guid) : IEquatable<ResourceId>
{
    [ProtoMember(1)] public Guid Guid { get; init; } = guid;

    public static ResourceId Generate() => new(Guid.NewGuid());

    /// <summary>
    /// Throws FormatException on malformed text, which TextConverter turns into a JSON error with
    /// its position.
    /// </summary>
    public static ResourceId Of(string text) => new(Guid.Parse(text));

    public static ResourceId Of(Guid guid) => new(guid);

    /// <summary>
    /// Drops the compile-time type and keeps the GUID, so an empty reference gives an id that is
    /// not valid.
    /// </summary>
    public static ResourceId Of<T>(ResourceRef<T> reference) where T : class, IAbstractResource => new(reference.Guid);

    public bool IsValid() => Guid != Guid.Empty;

    public bool Equals(ResourceId other) => Guid == other.Guid;

    public override bool Equals(object? obj) => obj is ResourceId other && Equals(other);

    public override int GetHashCode() => Guid.GetHashCode();

    public override string ToString() => Guid.ToString();

    public static bool operator ==(ResourceId left, ResourceId right) => left.Equals(right);

    public static bool operator !=(ResourceId left, ResourceId right) => !left.Equals(right);
}

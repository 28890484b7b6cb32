using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>
/// Typed reference to a balancing resource. The type exists only at compile time: on the wire a reference and a
/// <see cref="ResourceId"/> are identical.
/// </summary>
[ProtoContract]
public readonly struct ResourceRef<T>(Guid guid) : INimbralParam, IEquatable<ResourceRef<T>>
    where T : class, IAbstractResource
{
    [ProtoMember(1)] public Guid Guid { get; init; } = guid;

    public static ResourceRef<T> Empty() => default;

    public static ResourceRef<T> Of(T resource) => new(resource.Id.Guid);

    public static ResourceRef<T> Of(string text) => new(Guid.Parse(text));

    public static ResourceRef<T> Of(Guid guid) => new(guid);

    public bool IsValid() => Guid != Guid.Empty;

    public string ToNimbralString() => Guid.ToString();

    public bool Equals(ResourceRef<T> other) => Guid == other.Guid;

    public override bool Equals(object? obj) => obj is ResourceRef<T> other && Equals(other);

    public override int GetHashCode() => Guid.GetHashCode();

    public override string ToString() => ToNimbralString();

    public static bool operator ==(ResourceRef<T> left, ResourceRef<T> right) => left.Equals(right);

    public static bool operator !=(ResourceRef<T> left, ResourceRef<T> right) => !left.Equals(right);
}

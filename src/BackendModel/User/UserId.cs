using ProtoBuf;

namespace Nimbral.Common.User;

/// <summary>The id under which the backend stores a player. Other players see it too, so it is no secret.</summary>
[ProtoContract]
public readonly struct UserId(string id) : INimbralParam, IEquatable<UserId>
{
    [ProtoMember(1)] public string? Id { get; init; } = id;

    public static UserId Of(string id) => new(id);

    public static UserId Of(UserId id) => id;

    public static UserId Of(UserDto user) => new(user.UserId!);

    public string ToNimbralString() => Id!;

    public bool Equals(UserId other) => string.Equals(Id, other.Id, StringComparison.Ordinal);

    public override bool Equals(object? obj) => obj is UserId other && Equals(other);

    public override int GetHashCode() => Id is null ? 0 : Id.GetHashCode();

    public override string ToString() => Id ?? "";

    public static bool operator ==(UserId left, UserId right) => left.Equals(right);

    public static bool operator !=(UserId left, UserId right) => !left.Equals(right);
}

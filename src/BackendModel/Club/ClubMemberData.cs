/*
 * Carries one club member in protobuf form and defines equality over its six properties. Equals
 * and GetHashCode must cover the same properties, so a new one belongs in both.
 */
using System.Runtime.CompilerServices;
using Nimbral.Common.User.Metadata;
using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>
/// A member of a club. Compares by value, except for the metadata, which compares by reference. Dates are Unix milliseconds.
/// Not used by the game.
/// </summary>
[ProtoContract]
public sealed class ClubMemberData : IEquatable<ClubMemberData>
{
    [ProtoMember(1)] public string? Id { get; set; }
    /// <summary>
    /// Defaults to the time of construction, so two members created without a date can be unequal.
    /// </summary>
    [ProtoMember(2)] public long JoinDateInMilliseconds { get; set; } = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    [ProtoMember(3)] public ClubRole Role { get; set; }
    [ProtoMember(4)] public PublicUserMetadata? MetaData { get; set; }
    [ProtoMember(5)] public string? Name { get; set; }
    [ProtoMember(6)] public long AccountCreationDateInMilliseconds { get; set; }

    /// <summary>
    /// Separately created metadata objects with the same content make members unequal; two nulls
    /// match.
    /// </summary>
    public bool Equals(ClubMemberData? other) =>
        other is not null
        && Id == other.Id
        && JoinDateInMilliseconds == other.JoinDateInMilliseconds
        && Role == other.Role
        && ReferenceEquals(MetaData, other.MetaData)
        && Name == other.Name
        && AccountCreationDateInMilliseconds == other.AccountCreationDateInMilliseconds;

    public override bool Equals(object? obj) => Equals(obj as ClubMemberData);

    /// <summary>
    /// RuntimeHelpers hashes the metadata by identity, matching ReferenceEquals, and gives 0 for
    /// null. Changing a property changes the hash, so don't modify a member while it is a key in a
    /// hash-based collection.
    /// </summary>
    public override int GetHashCode()
    {
        var hash = Id?.GetHashCode() ?? 0;
        hash = Combine(hash, JoinDateInMilliseconds.GetHashCode());
        hash = Combine(hash, (int)Role);
        hash = Combine(hash, RuntimeHelpers.GetHashCode(MetaData));
        hash = Combine(hash, Name?.GetHashCode() ?? 0);
        return Combine(hash, AccountCreationDateInMilliseconds.GetHashCode());
    }

    /// <summary>
    /// Multiplying first makes order count: Combine(1, 2) is 399, Combine(2, 1) is 795. Overflow
    /// wraps.
    /// </summary>
    private static int Combine(int hash, int next) => unchecked(hash * 397) ^ next;
}

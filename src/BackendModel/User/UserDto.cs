using Nimbral.Common.User.Metadata;
using ProtoBuf;

namespace Nimbral.Common.User;

/// <summary>A player's public profile.</summary>
[ProtoContract]
public sealed class UserDto
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public string? UserName { get; set; }
    [ProtoMember(3)] public PublicUserMetadata? UserMetadata { get; set; }

    /// <summary>File time: intervals of 100 ns since 1601-01-01 UTC.</summary>
    [ProtoMember(4)] public long CreationDate { get; set; }
}

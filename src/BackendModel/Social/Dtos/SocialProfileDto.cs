using ProtoBuf;

namespace Nimbral.Common.Social.Dtos;

/// <summary>A social network account that is linked to a user. Not used by the game.</summary>
[ProtoContract]
public sealed class SocialProfileDto
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public SocialNetworkType SocialNetworkType { get; set; }
    [ProtoMember(3)] public string? SocialNetworkId { get; set; }

    /// <summary>Version of the stored link, or null when the backend sends none.</summary>
    [ProtoMember(4)] public long? Version { get; set; }
}

/// <summary>Proves ownership of a social network account. The token is a secret. Not used by the game.</summary>
[ProtoContract]
public sealed class SocialProfileCredentials
{
    [ProtoMember(1)] public string? SocialNetworkId { get; set; }
    [ProtoMember(2)] public string? SocialNetworkToken { get; set; }
}

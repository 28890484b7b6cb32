using Nimbral.Common.Social.Dtos;
using ProtoBuf;

namespace Nimbral.Common.Social.Requests;

/// <summary>Links a network account to the logged-in user. Not used by the game.</summary>
[ProtoContract]
public sealed class AuthorizeRequest
{
    [ProtoMember(1)] public SocialProfileCredentials? SocialProfileCredentials { get; set; }
}

/// <summary>Looks up the user that a network account is linked to. Not used by the game.</summary>
[ProtoContract]
public sealed class FindUserRequest
{
    [ProtoMember(1)] public SocialProfileCredentials? SocialProfileCredentials { get; set; }
}

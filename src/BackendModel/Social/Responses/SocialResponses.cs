using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Social.Dtos;
using Nimbral.Common.User;
using ProtoBuf;

namespace Nimbral.Common.Social.Responses;

/// <summary>The stored link and the reward for linking. Not used by the game.</summary>
[ProtoContract]
public sealed class AuthorizeResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public SocialProfileDto? SocialProfileDto { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

/// <summary>The user that a network account is linked to. Not used by the game.</summary>
[ProtoContract]
public sealed class FindUserResponse
{
    /// <summary>The user's login secret. A backend must send it only after verifying the network token.</summary>
    [ProtoMember(1)] public string? Validation { get; set; }

    [ProtoMember(2)] public UserDto? UserDto { get; set; }
}

/// <summary>The network accounts of the logged-in user. Not used by the game.</summary>
[ProtoContract]
public sealed class SocialProfileListResponse
{
    [ProtoMember(1)] public List<SocialProfileDto>? SocialProfiles { get; set; }
}

using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using Nimbral.Common.Social;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Social;

/// <summary>A social network that a player can link, and the reward for doing so. Not used by the game.</summary>
[ProtoContract]
[ProtobufSubtype(3)]
public sealed class SocialNetworkResource : ConfigResource
{
    [ProtoMember(1)] public ResourceQuantity? LinkReward { get; set; }
    [ProtoMember(3)] public SocialNetworkType SocialNetworkType { get; set; }

    /// <summary>Not serialized; set only when balancing is read from files.</summary>
    public bool SkipRemoteValidation { get; set; } = true;
}

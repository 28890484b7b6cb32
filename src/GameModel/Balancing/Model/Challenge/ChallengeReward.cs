using Nimbral.Common.Balancing.Model.Item;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Challenge;

/// <summary>The reward that a design earns when its rating reaches a threshold, in hundredths of a star.</summary>
[ProtoContract]
public struct ChallengeReward
{
    [ProtoMember(3)] public int RatingRequirement { get; set; }
    [ProtoMember(4)] public ResourceQuantity? Reward { get; set; }
}

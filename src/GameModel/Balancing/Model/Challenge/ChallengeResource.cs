using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Vantor.Common.Balancing.Model.Challenge;

/// <summary>A design challenge: a map to build on, what a design must contain, and what it earns.</summary>
[ProtoContract]
[ProtobufSubtype(1002)]
public sealed class ChallengeResource : AbstractResource
{
    [ProtoMember(1), Required] public AssetResource ChallengeSetup { get; set; } = null!;
    [ProtoMember(2), Required] public AssetResource Map { get; set; } = null!;
    [ProtoMember(4), Required] public ResourceQuantity EntryCost { get; set; } = null!;
    [ProtoMember(6)] public List<ChallengeReward>? ChallengeRewards { get; set; }
    [ProtoMember(7), Required] public ResourceQuantity SubmissionReward { get; set; } = null!;
    [Required]
    public bool FallbackAvailable { get; set; }
    [ProtoMember(8)] public List<string>? FallbackImages { get; set; }
    [ProtoMember(9)] public AssetResource? ChallengeMetaConfig { get; set; }
    [ProtoMember(10)] public string? LocaId { get; set; }
    [ProtoMember(11)] public string? LocationLocaId { get; set; }
    [ProtoMember(12)] public ChallengeRequirementDefinition? ChallengeRequirements { get; set; }
}

using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Challenge;

/// <summary>Rating and voting settings. Only the vote reward and the maximum rating are sent to the client.</summary>
[ProtoContract]
[ProtobufSubtype(1002)]
public sealed class ChallengeSingleton : AbstractSingleton
{
    [ProtoMember(1), Required] public List<ResourceQuantity>? VoteReward { get; set; }
    [Required]
    public string? TopScoreScript { get; set; }
    [Required]
    public int TopSize { get; set; }
    [Required]
    public List<string>? MatchmakingScripts { get; set; }
    [Required]
    public int MatchmakingPoolSize { get; set; }
    [Required]
    public int MatchmakingResultSize { get; set; }
    [ProtoMember(2)] public int MaximumRating { get; set; } = 500;
    public int MinimumRating { get; set; } = 300;
    public int TrackedChallenges { get; set; } = 100;
    public int MinimumVotes { get; set; } = 100;
    public int VotesWeight { get; set; } = 100;
    public int TimeRemainingWeight { get; set; } = 100;
}

using ProtoBuf;

namespace Vantor.Common.Challenge.Model;

/// <summary>The breakdown of a final rating.</summary>
[ProtoContract]
public sealed class ChallengeRatingSummary
{
    [ProtoMember(1)] public int FinalRating { get; set; }
    [ProtoMember(2)] public Dictionary<string, int> BonusRating { get; set; } = [];
}

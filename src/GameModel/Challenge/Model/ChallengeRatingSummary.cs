using ProtoBuf;

namespace Vantor.Common.Challenge.Model;

/// <summary>How a final rating came about.</summary>
[ProtoContract]
public sealed class ChallengeRatingSummary
{
    [ProtoMember(1)] public int FinalRating { get; set; }
    [ProtoMember(2)] public Dictionary<string, int> BonusRating { get; set; } = [];
}

using ProtoBuf;

namespace Vantor.Common.Challenge.Model;

/// <summary>Where a player's own submission stands.</summary>
[ProtoContract]
public enum SubmissionState : sbyte
{
    Submitted = 0,
    Rated = 1,
    Claimed = 2,
}

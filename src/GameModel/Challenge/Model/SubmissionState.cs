using ProtoBuf;

namespace Vantor.Common.Challenge.Model;

/// <summary>The state of a player's own submission.</summary>
[ProtoContract]
public enum SubmissionState : sbyte
{
    Submitted = 0,
    Rated = 1,
    Claimed = 2,
}

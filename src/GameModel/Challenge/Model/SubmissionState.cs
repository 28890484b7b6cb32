using ProtoBuf;

namespace Vantor.Common.Challenge.Model;

/// <summary>What has happened to a design since it was submitted.</summary>
[ProtoContract]
public enum SubmissionState : sbyte
{
    Submitted = 0,
    Rated = 1,
    Claimed = 2,
}

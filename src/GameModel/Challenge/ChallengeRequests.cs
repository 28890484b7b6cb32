using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.User;
using ProtoBuf;
using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge;

/// <summary>Submits a design: its screenshot as JPEG and the structures it used.</summary>
[ProtoContract]
public sealed class ChallengeSubmissionRequest
{
    [ProtoMember(1), Required] public byte[] Screenshot { get; set; } = null!;
    [ProtoMember(2)] public byte[]? ClientData { get; set; }
    [ProtoMember(3)] public List<ResourceQuantity>? UsedStructures { get; set; }
}

/// <summary>The outcome of a voting session: whose designs won a comparison and whose lost one.</summary>
[ProtoContract]
public sealed class ChallengeVoteRequest
{
    [ProtoMember(1)] public List<UserId>? VotesFor { get; set; }
    [ProtoMember(2)] public List<UserId>? VotesAgainst { get; set; }
}

/// <summary>Filters submissions by state. Not used by the game.</summary>
[ProtoContract]
public sealed class ChallengeListRequest
{
    [ProtoMember(1), Required] public SubmissionState CurrentState { get; set; }
}

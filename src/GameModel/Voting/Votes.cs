using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Vantor.Common.Voting;

/// <summary>Not used by the game, which sends its votes in a <c>ChallengeVoteRequest</c>.</summary>
[ProtoContract]
public sealed class VoteDTO
{
    [ProtoMember(1), Required] public string VoteFor { get; set; } = null!;
    [ProtoMember(2), Required] public string VoteAgainst { get; set; } = null!;
}

/// <summary>Not used by the game, which sends its votes in a <c>ChallengeVoteRequest</c>.</summary>
[ProtoContract]
public sealed class VoteRequest
{
    [ProtoMember(1), Required] public List<VoteDTO>? Votes { get; set; }
}

/// <summary>Not used by the game, which reads the designs to vote on from a <c>ChallengeVoteOptionsResponse</c>.</summary>
[ProtoContract]
public sealed class VoteOptionsResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public List<SubmissionEntryDTO>? Entries { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

/// <summary>Not used by the game, which reads the reward for voting from a <c>ChallengeVoteResponse</c>.</summary>
[ProtoContract]
public sealed class VoteResponse : IInventoryUpdateResponse
{
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

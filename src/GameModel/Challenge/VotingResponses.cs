using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Scheduling.Model;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge;

/// <summary>The challenge to vote on, and its run when there is one.</summary>
[ProtoContract]
public sealed class ChallengePickEventResponse
{
    [ProtoMember(1)] public ScheduleEventId? EventId { get; set; }
    [ProtoMember(2)] public ResourceRef<ChallengeResource> ChallengeId { get; set; }
}

/// <summary>The designs offered for voting.</summary>
[ProtoContract]
public sealed class ChallengeVoteOptionsResponse
{
    [ProtoMember(1)] public List<ChallengeSubmissionDto>? Entries { get; set; }
}

/// <summary>The reward for voting.</summary>
[ProtoContract]
public sealed class ChallengeVoteResponse : IInventoryUpdateResponse
{
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

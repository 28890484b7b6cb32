using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.User;
using ProtoBuf;
using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge;

/// <summary>The stored submission, with what submitting cost and granted.</summary>
[ProtoContract]
public sealed class ChallengeSubmissionResponse : IInventoryUpdateResponse, ISubmissionUpdateResponse, IUserUpdateResponse
{
    [ProtoMember(1)] public ChallengePersonalSubmissionDto? Submission { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
    [ProtoMember(3)] public UserDto? UserUpdateDTO { get; set; }
}

/// <summary>The final rating of a submission, with the inbox message that reports it.</summary>
[ProtoContract]
public sealed class ChallengeRateResponse : IUserUpdateResponse, ISubmissionUpdateResponse, IInboxMessageUpdate
{
    [ProtoMember(1)] public ChallengePersonalSubmissionDto? Submission { get; set; }
    [ProtoMember(2)] public ChallengeRatingSummary? Summary { get; set; }
    [ProtoMember(3)] public UserDto? UserUpdateDTO { get; set; }
    [ProtoMember(4)] public InboxMessageDto? UpdatedInboxMessage { get; set; }
}

/// <summary>A claimed submission and its rewards.</summary>
[ProtoContract]
public sealed class ChallengeClaimResponse : IInventoryUpdateResponse, ISubmissionUpdateResponse
{
    [ProtoMember(1)] public ChallengePersonalSubmissionDto? Submission { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

/// <summary>The best submissions of a challenge run.</summary>
[ProtoContract]
public sealed class ChallengeListResponse
{
    [ProtoMember(1)] public List<ChallengeSubmissionDto>? Entries { get; set; }
}

/// <summary>All submissions of the requesting player.</summary>
[ProtoContract]
public sealed class ChallengePersonalListResponse
{
    [ProtoMember(1)] public List<ChallengePersonalSubmissionDto>? Entries { get; set; }
}

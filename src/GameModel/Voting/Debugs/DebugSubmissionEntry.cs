/*
 * Carries submissions between the backend and debugging tools as protobuf messages: one to change
 * an entry, one to show it and one to list several. The member numbers identify the fields on the
 * wire, so they must not be changed or reused while both sides exchange these messages.
 */
using ProtoBuf;

namespace Vantor.Common.Voting.Debugs;

/// <summary>Updates a submission; null fields are left unchanged. Not used by the game.</summary>
[ProtoContract]
public sealed class DebugSubmissionEntryRequest
{
    /// <summary>
    /// The name is number 1 here but 3 in the response, so the bytes of one message cannot be read
    /// as the other.
    /// </summary>
    [ProtoMember(1)] public string? UserName { get; set; }
    [ProtoMember(2)] public int? UserRating { get; set; }
    [ProtoMember(3)] public int? TimesSeen { get; set; }
    [ProtoMember(4)] public long? LastTimeSeen { get; set; }
    [ProtoMember(5)] public int? VotesFor { get; set; }
    [ProtoMember(6)] public int? VotesAgainst { get; set; }
    /// <summary>
    /// Nullable so that false, which shows the entry again, differs from null, which keeps its
    /// state.
    /// </summary>
    [ProtoMember(7)] public bool? Hidden { get; set; }
    [ProtoMember(8)] public int? FinalRating { get; set; }
    [ProtoMember(9)] public byte[]? Screenshot { get; set; }
    [ProtoMember(10)] public int? UserLevel { get; set; }
}

/// <summary>A submission with all backend fields. Not used by the game.</summary>
[ProtoContract]
public sealed class DebugSubmissionEntryResponse
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public string? EventId { get; set; }
    [ProtoMember(3)] public string? UserName { get; set; }
    /// <summary>
    /// Not nullable, unlike in the request: a missing number reads as 0.
    /// </summary>
    [ProtoMember(4)] public int UserRating { get; set; }
    [ProtoMember(5)] public int TimesSeen { get; set; }
    [ProtoMember(6)] public long LastTimeSeen { get; set; }
    [ProtoMember(7)] public int VotesFor { get; set; }
    [ProtoMember(8)] public int VotesAgainst { get; set; }
    [ProtoMember(9)] public bool Hidden { get; set; }
    [ProtoMember(10)] public int FinalRating { get; set; }
    [ProtoMember(11)] public string? ScreenshotUri { get; set; }
    [ProtoMember(12)] public byte[]? ClientData { get; set; }
    [ProtoMember(13)] public int UserLevel { get; set; }
}

/// <summary>A list of such submissions. Not used by the game.</summary>
[ProtoContract]
public sealed class DebugListSubmissionsResponse
{
    /// <summary>
    /// Protobuf writes nothing for an empty list, so a reader may see null when there are no
    /// entries.
    /// </summary>
    [ProtoMember(1)] public List<DebugSubmissionEntryResponse>? Entries { get; set; }
}

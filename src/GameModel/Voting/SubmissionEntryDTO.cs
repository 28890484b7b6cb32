/*
 * Describes a submitted design as a protobuf message, alone or in a list. The same entry type is
 * nested in the answers for submitting and for vote options, so a changed member number affects
 * those as well.
 */
using ProtoBuf;

namespace Vantor.Common.Voting;

/// <summary>A submitted design, with plain text ids.</summary>
[ProtoContract]
public sealed class SubmissionEntryDTO
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public string? UserName { get; set; }
    [ProtoMember(3)] public int UserRating { get; set; }
    [ProtoMember(4)] public string? EventId { get; set; }
    /// <summary>
    /// Text here, whereas SubmitEntryRequest carries the screenshot as bytes.
    /// </summary>
    [ProtoMember(5)] public string? Screenshot { get; set; }
    [ProtoMember(6)] public byte[]? ClientData { get; set; }
    [ProtoMember(7)] public bool Hidden { get; set; }
    [ProtoMember(8)] public int FinalRating { get; set; }
    [ProtoMember(9)] public int UserLevel { get; set; }
}

/// <summary>A list of submitted designs.</summary>
[ProtoContract]
public sealed class ListSubmissionsResponse
{
    [ProtoMember(1)] public List<SubmissionEntryDTO>? Entries { get; set; }
}

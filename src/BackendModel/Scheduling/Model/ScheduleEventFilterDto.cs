/*
 * Carries the criteria for listing scheduled events as a protobuf message; unless the caller sets
 * other values, it asks for page 1 with ten events, sorted by EndDate in descending order.
 */
using Nimbral.Common.Data;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>Filters, sorts and pages scheduled events. Not used by the game.</summary>
[ProtoContract]
public sealed class ScheduleEventFilterDto : IPaginationFilter, ISortingFilter
{
    public const int MaxPageSize = 100;

    private int _pageSize = 10;

    [ProtoMember(1)] public int PageNumber { get; set; } = 1;
    [ProtoMember(2)] public string? SortKey { get; set; } = "EndDate";
    [ProtoMember(3)] public string? SortDirection { get; set; } = "DESC";
    /// <summary>
    /// Larger values are lowered without an error, also during deserialization: 500 is stored as
    /// 100, while 25 stays 25.
    /// </summary>
    [ProtoMember(4)] public int PageSize { get => _pageSize; set => _pageSize = Math.Min(value, MaxPageSize); }
    [ProtoMember(5)] public string? Name { get; set; }
    [ProtoMember(6)] public bool? Archived { get; set; }

    /// <summary>Unix time in milliseconds.</summary>
    [ProtoMember(7)] public long? ReferenceDate { get; set; }

    [ProtoMember(8)] public string? ScheduleTemplateId { get; set; }
    [ProtoMember(9)] public EventStatus? Status { get; set; }
    [ProtoMember(10)] public bool IsUtc { get; set; } = true;
}

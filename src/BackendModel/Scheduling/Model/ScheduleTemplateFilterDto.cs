/*
 * Carries the criteria for listing schedule templates as a protobuf message, by default page 1
 * with ten templates, sorted by Description in ascending order.
 */
using Nimbral.Common.Data;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>Filters, sorts and pages schedule templates. Not used by the game.</summary>
[ProtoContract]
public sealed class ScheduleTemplateFilterDto : IPaginationFilter, ISortingFilter
{
    public const int MaxPageSize = 100;

    private int _pageSize = 10;

    [ProtoMember(1)] public int PageNumber { get; set; } = 1;
    [ProtoMember(2)] public string? SortKey { get; set; } = "Description";
    [ProtoMember(3)] public string? SortDirection { get; set; } = "ASC";
    /// <summary>
    /// Lowers larger values without an error, so 250 is stored as 100.
    /// </summary>
    [ProtoMember(4)] public int PageSize { get => _pageSize; set => _pageSize = Math.Min(value, MaxPageSize); }
    [ProtoMember(5)] public string? Description { get; set; }
    [ProtoMember(6)] public bool? IsActive { get; set; }
}

/*
 * Holds the paging, sort order and search criteria of an asset query, with defaults for page 1,
 * ten items and ascending asset names.
 */
using Nimbral.Common.Data;

namespace Nimbral.Common.Cdn;

/// <summary>Filters, sorts and pages assets. Not used by the game.</summary>
public sealed class AssetFilter : IPaginationFilter, ISortingFilter
{
    public const int MaxPageSize = 100;

    private int _pageSize = 10;

    public int PageNumber { get; set; } = 1;
    /// <summary>
    /// An oversized page is lowered, not rejected: 250 is stored as 100, 40 stays 40.
    /// </summary>
    public int PageSize { get => _pageSize; set => _pageSize = Math.Min(value, MaxPageSize); }
    public string? SortKey { get; set; } = "AssetName";
    public string? SortDirection { get; set; } = "ASC";
    public string? ClientVersion { get; set; }
    public string? AssetName { get; set; }
    public DateTime? InitDate { get; set; }
    public DateTime? EndDate { get; set; }
}

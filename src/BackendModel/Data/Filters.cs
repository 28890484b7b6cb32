namespace Nimbral.Common.Data;

/// <summary>A filter with paging. Not used by the game.</summary>
public interface IPaginationFilter
{
    int PageNumber { get; set; }

    int PageSize { get; set; }
}

/// <summary>A filter with a sort order. Not used by the game.</summary>
public interface ISortingFilter
{
    string? SortKey { get; set; }

    string? SortDirection { get; set; }
}

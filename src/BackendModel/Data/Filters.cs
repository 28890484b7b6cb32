namespace Nimbral.Common.Data;

/// <summary>A filter that asks for one page.</summary>
public interface IPaginationFilter
{
    int PageNumber { get; set; }

    int PageSize { get; set; }
}

/// <summary>A filter that says how to sort.</summary>
public interface ISortingFilter
{
    string? SortKey { get; set; }

    string? SortDirection { get; set; }
}

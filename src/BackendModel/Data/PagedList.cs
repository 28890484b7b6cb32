namespace Nimbral.Common.Data;

/// <summary>One page of a longer list, with paging information. Not used by the game.</summary>
public sealed class PagedList<T> : List<T>
{
    /// <param name="count">The total number of items across all pages.</param>
    public PagedList(IEnumerable<T> items, int count, int pageNumber, int pageSize)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(pageSize, 1);
        TotalCount = count;
        PageSize = pageSize;
        CurrentPage = pageNumber;
        TotalPages = (int)Math.Ceiling(count / (double)pageSize);
        AddRange(items);
    }

    public int CurrentPage { get; }

    public int TotalPages { get; }

    public int PageSize { get; }

    public int TotalCount { get; }
}

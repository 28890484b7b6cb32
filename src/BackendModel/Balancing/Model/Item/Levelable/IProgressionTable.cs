namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>The levels of an item, independent of the entry type.</summary>
public interface IProgressionTable : IAbstractResource
{
    int StartLevel { get; }
}

/// <summary>Strongly typed variant of <see cref="IProgressionTable"/>.</summary>
public interface IProgressionTable<TEntry>
{
    List<TEntry>? ProgressionTable { get; }
}

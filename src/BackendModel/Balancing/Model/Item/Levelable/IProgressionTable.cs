namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>The levels of an item, whatever its entries are.</summary>
public interface IProgressionTable : IAbstractResource
{
    int StartLevel { get; }
}

/// <summary>The same, with the entries' class.</summary>
public interface IProgressionTable<TEntry>
{
    List<TEntry>? ProgressionTable { get; }
}

namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>An item whose level rises along a progression table.</summary>
public interface ILevelableItemResource
{
    ResourceRef<IProgressionTable> GetProgressionResource();
}

/// <summary>The same, for callers that know the class of the table.</summary>
public interface ILevelableItemResource<TTable, TEntry>
    where TTable : class, IAbstractResource, IProgressionTable<TEntry>
{
    ResourceId Id { get; }

    ResourceRef<TTable> ProgressionResource { get; }
}

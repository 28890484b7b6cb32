namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>An item whose level rises along a progression table.</summary>
public interface ILevelableItemResource
{
    ResourceRef<IProgressionTable> GetProgressionResource();
}

/// <summary>Strongly typed variant of <see cref="ILevelableItemResource"/>.</summary>
public interface ILevelableItemResource<TTable, TEntry>
    where TTable : class, IAbstractResource, IProgressionTable<TEntry>
{
    ResourceId Id { get; }

    ResourceRef<TTable> ProgressionResource { get; }
}

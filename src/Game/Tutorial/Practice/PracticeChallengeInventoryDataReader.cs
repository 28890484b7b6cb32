using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.PracticeChallenge;

/// <summary>
/// While the tutorial mocks the inventory, offers plenty of the practice challenge's items and nothing else. Currencies read 0,
/// so the practice challenge must be free to enter.
/// </summary>
public sealed class PracticeChallengeInventoryDataReader(
    IInventoryDataReader wrapped, ITutorialDataReader tutorial, IReadOnlySet<ResourceRef<AbstractResource>> accessibleItems)
    : IInventoryDataReader
{
    private const int Plenty = 999;

    public IInventoryDataReader Wrapped => wrapped;

    public bool MockInventory => tutorial.IsFlagSet(TutorialBoolFlags.MockInventory);

    public bool IsLoaded => Wrapped.IsLoaded;

    /// <summary>The real reader, whether or not it is decorated.</summary>
    public static IInventoryDataReader Unwrap(IInventoryDataReader reader) => (reader as PracticeChallengeInventoryDataReader)?.Wrapped ?? reader;

    public bool TryGetItemCount<T>(ResourceRef<T> resourceRef, out int count)
        where T : class, IAbstractResource
    {
        count = Plenty;
        return MockInventory || Wrapped.TryGetItemCount(resourceRef, out count);
    }

    public bool TryGetItemLevel<T>(ResourceRef<T> resourceRef, out int level)
        where T : class, IAbstractResource
    {
        level = Plenty;
        return MockInventory || Wrapped.TryGetItemLevel(resourceRef, out level);
    }

    public int GetLocalItemCount(ResourceRef<ItemResource> resourceRef) => MockInventory ? 0 : Wrapped.GetLocalItemCount(resourceRef);

    public int GetLocalItemCount<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        MockInventory ? Plenty : Wrapped.GetLocalItemCount(resourceRef);

    public int GetLocalDelta(ResourceRef<ItemResource> resourceRef) => MockInventory ? 0 : Wrapped.GetLocalDelta(resourceRef);

    public List<ResourceRef<ItemResource>> GetAllLocallyModifiedItems() => MockInventory ? [] : Wrapped.GetAllLocallyModifiedItems();

    public bool CanAccess<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        MockInventory ? accessibleItems.Contains(ResourceRefUtils.Convert<T, AbstractResource>(resourceRef)) : Wrapped.CanAccess(resourceRef);

    public long GetInventoryVersion() => Wrapped.GetInventoryVersion();
}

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

    public bool MockInventory => tutorial.IsFlagSet(TutorialBoolFlags.MockInventory);

    public bool IsLoaded => wrapped.IsLoaded;

    public bool TryGetItemCount<T>(ResourceRef<T> resourceRef, out int count)
        where T : class, IAbstractResource
    {
        count = Plenty;
        return MockInventory || wrapped.TryGetItemCount(resourceRef, out count);
    }

    public bool TryGetItemLevel<T>(ResourceRef<T> resourceRef, out int level)
        where T : class, IAbstractResource
    {
        level = Plenty;
        return MockInventory || wrapped.TryGetItemLevel(resourceRef, out level);
    }

    public int GetLocalItemCount(ResourceRef<ItemResource> resourceRef) => MockInventory ? 0 : wrapped.GetLocalItemCount(resourceRef);

    public int GetLocalItemCount<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        MockInventory ? Plenty : wrapped.GetLocalItemCount(resourceRef);

    public int GetLocalDelta(ResourceRef<ItemResource> resourceRef) => MockInventory ? 0 : wrapped.GetLocalDelta(resourceRef);

    public List<ResourceRef<ItemResource>> GetAllLocallyModifiedItems() => MockInventory ? [] : wrapped.GetAllLocallyModifiedItems();

    public bool CanAccess<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        MockInventory ? accessibleItems.Contains(ResourceRefUtils.Convert<T, AbstractResource>(resourceRef)) : wrapped.CanAccess(resourceRef);

    public long GetInventoryVersion() => wrapped.GetInventoryVersion();
}

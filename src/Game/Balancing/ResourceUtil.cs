using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;

namespace Korvex.Vantor.Utilities;

/// <summary>Looks amounts up in short lists of items. Not used by the game.</summary>
public static class ResourceUtil
{
    /// <summary>The first entry's amount; 0 when there is none.</summary>
    public static int GetResourceQuantityFromList(IReadOnlyList<ResourceQuantity> quantities, ResourceRef<ItemResource> resourceRef)
    {
        foreach (var quantity in quantities)
            if (quantity.ResourceRef == resourceRef) return quantity.Quantity;
        return 0;
    }

    /// <inheritdoc cref="GetResourceQuantityFromList(IReadOnlyList{ResourceQuantity}, ResourceRef{ItemResource})"/>
    public static int GetResourceQuantityFromList(IReadOnlyList<InventoryEntityDTO> quantities, ResourceRef<ItemResource> resourceRef)
    {
        foreach (var quantity in quantities)
            if (quantity.ResourceRef == resourceRef) return quantity.Quantity;
        return 0;
    }

    public static IReadOnlyList<ResourceRef<T>> ToResourceRefListReadonly<T>(this IReadOnlyList<T> resources)
        where T : class, IAbstractResource =>
        [.. resources.Select(ResourceRef<T>.Of)];
}

/*
 * Orders structure references by ownership and, between two owned or two unowned ones, by name
 * through StructureResourceNameComparer.
 */
using Korvex.Vantor.Global.Inventory.Data;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Utilities.Comparers;

/// <summary>Sorts owned structures first, then by name.</summary>
public sealed class StructureResourceComparer(IInventoryDataReader inventoryDataReader) : IComparer<ResourceRef<StructureResource>>
{
    private readonly StructureResourceNameComparer _resourceNameComparer = new();
    private readonly IInventoryDataReader _inventoryDataReader = inventoryDataReader;

    public int Compare(ResourceRef<StructureResource> first, ResourceRef<StructureResource> second)
    {
        // Any count but zero means owned; the amount does not affect the order.
        var ownsFirst = _inventoryDataReader.GetLocalItemCount(first) != 0;
        var ownsSecond = _inventoryDataReader.GetLocalItemCount(second) != 0;
        // The operands are swapped because false sorts before true: an owned first against an
        // unowned second gives false.CompareTo(true), which is -1.
        return ownsFirst == ownsSecond
            ? _resourceNameComparer.Compare(first.GetNull(), second.GetNull())
            : ownsSecond.CompareTo(ownsFirst);
    }
}

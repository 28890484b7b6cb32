using Nimbral.Common.Inventory.DTO;

namespace Nimbral.Common.Inventory;

/// <summary>A response that carries a change of the player's inventory.</summary>
public interface IInventoryUpdateResponse
{
    InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

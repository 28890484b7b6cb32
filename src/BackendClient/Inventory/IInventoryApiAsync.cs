using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;

namespace Nimbral.ClientAPI.Inventory;

/// <summary>Reads the player's inventory and makes changes that do not go through the shop.</summary>
public interface IInventoryApiAsync
{
    Task<InventoryResponse> ReadInventory();

    Task<LevelUpResponse> LevelUp(LevelUpRequest request);

    Task<UpgradeResponse> Upgrade(UpgradeRequest request);

    /// <summary>Buys structure packs or exchanges currencies. The change is atomic.</summary>
    Task<DebugInventoryResponse> ChangeQuantity(ChangeQuantityRequest request);

    Task<DebugInventoryResponse> ChangeLevel(ChangeLevelRequest request);
}

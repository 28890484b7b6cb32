using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;

namespace Nimbral.ClientAPI.Inventory;

/// <summary>What the player owns, and the changes that need no shop.</summary>
public interface IInventoryApiAsync
{
    Task<InventoryResponse> ReadInventory();

    Task<LevelUpResponse> LevelUp(LevelUpRequest request);

    Task<UpgradeResponse> Upgrade(UpgradeRequest request);

    /// <summary>Buys structure packs or exchanges currencies. All entries change together or not at all.</summary>
    Task<DebugInventoryResponse> ChangeQuantity(ChangeQuantityRequest request);

    Task<DebugInventoryResponse> ChangeLevel(ChangeLevelRequest request);
}

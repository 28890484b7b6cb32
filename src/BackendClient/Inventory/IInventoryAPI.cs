/*
 * Contract for reading and changing the inventory through callbacks. The methods return nothing,
 * so results and failures arrive only through the two handlers, either of which may be null.
 */
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;

namespace Nimbral.ClientAPI.Inventory;

/// <summary>Callback-based variant of the inventory API. Not used by the game.</summary>
public interface IInventoryAPI
{
    void ReadInventory(Action<InventoryResponse>? responseHandler, Action<Error>? errorHandler);

    void LevelUp(LevelUpRequest request, Action<LevelUpResponse>? responseHandler, Action<Error>? errorHandler);

    /// <summary>
    /// Shares its response type with ChangeLevel, so one handler can serve both.
    /// </summary>
    void ChangeQuantity(
        ChangeQuantityRequest request, Action<DebugInventoryResponse>? responseHandler, Action<Error>? errorHandler);

    void ChangeLevel(
        ChangeLevelRequest request, Action<DebugInventoryResponse>? responseHandler, Action<Error>? errorHandler);
}

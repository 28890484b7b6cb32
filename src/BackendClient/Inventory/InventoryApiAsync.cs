/*
 * Turns each inventory call into one request through the Send extension and returns the
 * deserialized response. Reading is a GET without a body; the changes are POSTs to fixed routes,
 * so the request object alone says what to change. The shared inventory version header is not
 * touched here; InventoryUpdateHandler sets it when it is handed an update response.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;

namespace Nimbral.ClientAPI.Inventory;

/// <inheritdoc/>
public sealed class InventoryApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IInventoryApiAsync
{
    public async Task<InventoryResponse> ReadInventory() =>
        await RestService.Send<InventoryResponse>(HttpMethod.Get, Routes.Inventory.Read);

    public async Task<LevelUpResponse> LevelUp(LevelUpRequest request) =>
        await RestService.Send<LevelUpResponse>(HttpMethod.Post, Routes.Inventory.LevelUp, request);

    public async Task<UpgradeResponse> Upgrade(UpgradeRequest request) =>
        await RestService.Send<UpgradeResponse>(HttpMethod.Post, Routes.Inventory.Upgrade, request);

    /// <summary>
    /// Answers with the same response type as ChangeLevel, not the one ReadInventory returns.
    /// </summary>
    public async Task<DebugInventoryResponse> ChangeQuantity(ChangeQuantityRequest request) =>
        await RestService.Send<DebugInventoryResponse>(HttpMethod.Post, Routes.Inventory.ChangeQuantity, request);

    public async Task<DebugInventoryResponse> ChangeLevel(ChangeLevelRequest request) =>
        await RestService.Send<DebugInventoryResponse>(HttpMethod.Post, Routes.Inventory.ChangeLevel, request);
}

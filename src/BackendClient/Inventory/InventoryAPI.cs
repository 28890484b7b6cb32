/*
 * Sends inventory operations over the frame-driven transport, passing both callbacks straight
 * through to it. Methods return before the answer arrives, so code that depends on the result
 * belongs in the response handler. No inventory is stored here.
 */
using Nimbral.Common;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;

namespace Nimbral.ClientAPI.Inventory;

/// <inheritdoc/>
public sealed class InventoryAPI(IRestService restService) : IInventoryAPI
{
    /// <summary>
    /// The null data marks a request without a payload; the transport then sends an empty body.
    /// </summary>
    public void ReadInventory(Action<InventoryResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Get, Routes.Inventory.Read, data: null, responseHandler, errorHandler);

    public void LevelUp(LevelUpRequest request, Action<LevelUpResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Post, Routes.Inventory.LevelUp, request, responseHandler, errorHandler);

    /// <summary>
    /// Available only on this class, not through IInventoryAPI. It takes the bare item reference
    /// and wraps it in an UpgradeRequest, whereas LevelUp expects a finished request.
    /// </summary>
    public void Upgrade(
        ResourceRef<LevelableItemResource> reference, Action<UpgradeResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(
            HttpMethod.Post, Routes.Inventory.Upgrade, new UpgradeRequest { LevelableItem = reference }, responseHandler, errorHandler);

    public void ChangeQuantity(
        ChangeQuantityRequest request, Action<DebugInventoryResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Post, Routes.Inventory.ChangeQuantity, request, responseHandler, errorHandler);

    /// <summary>
    /// Has its own route but answers with the same type as ChangeQuantity.
    /// </summary>
    public void ChangeLevel(
        ChangeLevelRequest request, Action<DebugInventoryResponse>? responseHandler, Action<Error>? errorHandler) =>
        restService.Send(HttpMethod.Post, Routes.Inventory.ChangeLevel, request, responseHandler, errorHandler);
}

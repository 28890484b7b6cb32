using Nimbral.Common.Inventory;

namespace Nimbral.ClientAPI.Inventory;

/// <summary>
/// Copies the version of each inventory change into the shared headers, for backends that require it. The game does not
/// install it.
/// </summary>
public sealed class InventoryUpdateHandler(RestOptions restOptions)
{
    /// <param name="response">Must carry an update.</param>
    public void HandleInventoryUpdateResponse(IInventoryUpdateResponse response) =>
        restOptions.InventoryVersion = response.InventoryUpdateDTO!.InventoryVersion;
}

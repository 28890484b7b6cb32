/*
 * Answers every inventory request at once with a completed task and an empty result, so the
 * service runs its normal paths without a backend. No state is kept between calls.
 */
using Nimbral.ClientAPI.Inventory;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;
using Nimbral.Common.Inventory.DTO;

namespace Korvex.Nimbral.Libs.Rest.Inventory;

/// <summary>A null inventory API for offline mode and the scenario editor: always empty, and ignores changes.</summary>
public sealed class MockInventoryAsyncApi : IInventoryApiAsync
{
    /// <summary>
    /// The version is left unset, which the service reads as 0.
    /// </summary>
    public Task<InventoryResponse> ReadInventory() => Task.FromResult(new InventoryResponse { Entities = [] });

    public Task<LevelUpResponse> LevelUp(LevelUpRequest request) => Task.FromResult(new LevelUpResponse { InventoryUpdateDTO = NoChange() });

    public Task<UpgradeResponse> Upgrade(UpgradeRequest request) => Task.FromResult(new UpgradeResponse { InventoryUpdateDTO = NoChange() });

    public Task<DebugInventoryResponse> ChangeQuantity(ChangeQuantityRequest request) => NoChangeResponse();

    public Task<DebugInventoryResponse> ChangeLevel(ChangeLevelRequest request) => NoChangeResponse();

    /// <summary>
    /// The list is empty rather than null, so the service gets a well-formed update with no item to
    /// store or announce.
    /// </summary>
    private static InventoryUpdateDTO NoChange() => new() { Updated = [], Deleted = [] };

    private static Task<DebugInventoryResponse> NoChangeResponse() =>
        Task.FromResult(new DebugInventoryResponse { InventoryUpdateDTO = NoChange() });
}

/*
 * Builds the inventory's data, API, reader and service, and then starts loading. Reader and writer
 * share one InventoryData, so what the service writes is what readers see. The step is finished by
 * the callbacks of LoadInventory, not by the return of RunLogicInternal.
 */
using Korvex.Nimbral.Libs.Rest.Inventory;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Nimbral.ClientAPI.Inventory;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Binds the inventory service and loads the player's inventory.</summary>
public sealed class SetupInventoryDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Inventory,
    [ApplicationSteps.Balancing, ApplicationSteps.RestService, ApplicationSteps.Login, ApplicationSteps.Tutorial],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new InventoryData().Initialize();
        // Offline and in the scenario editor the REST service is not even looked up, so it need
        // not be bound there.
        IInventoryApiAsync api = Environment.IsOfflineMode || Environment.IsScenarioEditor
            ? new MockInventoryAsyncApi()
            : new InventoryApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());
        DataReaders.Cache.Add<IInventoryDataReader>(new InventoryDataReader(data));
        // Registered right after the Add and before loading starts, so the removal is in place
        // even if loading fails.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IInventoryDataReader>);
        // Bound before the inventory is loaded; code that needs the contents must wait for the
        // step's success.
        var service = new InventoryService(new InventoryDataWriter(data), api);
        InitParams.ServiceLocator.Bind<IInventoryService>(service, Scope);

        var progress = InitParams.ServiceLocator.Require<ILoadingProgressService>();
        var text = progress.AddLocalizedText("LoadingProgress_RetrievingInventory", "Retrieving Inventory", LoadingTextPriority.Default);
        service.LoadInventory(
            () =>
            {
                Logger.Info("Inventory context initialized");
                progress.RemoveText(text);
                OnSuccess();
            },
            exception => OnError("Failed to load inventory", "Inventory_Loading_Failed", exception.HResult));
    }
}

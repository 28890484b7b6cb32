/*
 * Builds the shop service and its data reader around one shared ShopTransientModel, so what the
 * writer stores is what readers see. RunLogicInternal starts Load as a task and sends its
 * exceptions to OnException. Load binds the service and reports success only after the first shop
 * data has been processed.
 */
using Korvex.Quendel.Core;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Nimbral.ClientAPI.Shop;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Fetches the shop catalogue and binds the shop service.</summary>
public sealed class ShopStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Shop, [ApplicationSteps.Login, ApplicationSteps.RestService, ApplicationSteps.Inventory], initParams)
{
    protected override void RunLogicInternal() => TaskRunner.Start(Load(), onException: exception => OnException(exception));

    private async Task Load()
    {
        var model = new ShopTransientModel();
        DataReaders.Cache.Add(new ShopDataReader(model));
        // Registered before the await, so the reader's removal is already arranged if loading
        // fails or the area is left meanwhile.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ShopDataReader>);
        var services = InitParams.ServiceLocator;
        var api = new ShopApiAsync(services.Require<IVantorRestServiceAsync>());
        var service = new ShopService(new ShopDataWriter(model), new NullStore(), api, services.Require<IInventoryService>());
        await service.TryProcessShopDataAsync();
        // Leaving during the await ends the step with neither a bound service nor OnSuccess.
        if (InitParams.IsAreaLeft) return;
        services.Bind<IShopService>(service, Scope);
        OnSuccess();
    }
}

using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.MockShopApiAsync;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;
using Nimbral.ClientAPI.Shop;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Fetches the shop catalogue, delivers what was paid for in an earlier run, and binds the shop service.</summary>
public sealed class ShopStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Shop, [ApplicationSteps.Login, ApplicationSteps.RestService, ApplicationSteps.Inventory], initParams)
{
    protected override void RunLogicInternal() => TaskRunner.Start(Load(), onException: exception => OnException(exception, "Shop_Loading_Failed"));

    private async Task Load()
    {
        var model = new ShopTransientModel();
        DataReaders.Cache.Add(new ShopDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ShopDataReader>);
        var services = InitParams.ServiceLocator;
        var rest = services.Require<IVantorRestServiceAsync>();
        IShopApiAsync api = Environment.IsOfflineMode ? new MockShopApiAsync() : new ShopApiAsync(rest);
        var service = new ShopService(new ShopDataWriter(model), CreateStore(), api, services.Require<IInventoryService>());
        await service.TryProcessShopDataAsync();
        if (InitParams.IsAreaLeft) return;
        services.Bind<IShopService>(service, Scope);
        OnSuccess();
    }

    private IStoreStrategy CreateStore()
    {
        if (Environment.IsOfflineMode) return new NullStore();
        if (Environment.IsIos) return new IapStore(new AppleStoreWrapper());
        if (!Environment.IsAndroid) return new NullStore();

        var settings = Environment.Services.Store;
        var plugin = new TestStorePlugin(settings?.Address, Machine.Device.LoginSecret, TestStorePrompt.Ask);
        InitParams.RegisterResponse(plugin.Dispose);
        return new IapStore(new GoogleStoreWrapper(settings?.PublicKey ?? "", plugin));
    }
}

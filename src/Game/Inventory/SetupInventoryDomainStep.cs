/*
 * Builds the inventory model with its reader, writer and service, and finishes the step once the
 * first load succeeds. The API is a mock when offline or in the scenario editor, and a practice
 * tutorial puts decorators around the reader and the service. The order matters: the reader goes
 * into the cache first, then the service is created and bound, then loaded. Only after that does
 * the handler for lost responses start listening.
 */
using Korvex.Nimbral.Libs.Rest.Inventory;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Startup;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI.Inventory;
using Vantor.Common.Balancing.Model.Tutorial;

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
        IInventoryApiAsync api = Environment.IsOfflineMode || Environment.IsScenarioEditor
            ? new MockInventoryAsyncApi()
            : new InventoryApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());

        // Decided once: a tutorial that sets the flag later finds no decorators.
        var tutorial = DataReaders.Cache.Require<ITutorialDataReader>();
        var isPractice = tutorial.IsFlagSet(TutorialBoolFlags.MockInventory);
        IInventoryDataReader reader = new InventoryDataReader(data);
        // Has to precede the creation of the service, whose reader field is resolved from this
        // cache.
        DataReaders.Cache.Add(isPractice ? new PracticeChallengeInventoryDataReader(reader, tutorial, PracticeItems()) : reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IInventoryDataReader>);
        var service = new InventoryService(new InventoryDataWriter(data), api);
        InitParams.ServiceLocator.Bind<IInventoryService>(isPractice ? new PracticeChallengeInventoryService(service, tutorial) : service, Scope);

        var progress = InitParams.ServiceLocator.Require<ILoadingProgressService>();
        var text = progress.AddLocalizedText("LoadingProgress_RetrievingInventory", "Retrieving Inventory", LoadingTextPriority.Default);
        // Called on the undecorated service, so practice mode performs the ordinary load too.
        service.LoadInventory(
            () =>
            {
                Logger.Info("Inventory context initialized");
                progress.RemoveText(text);
                // Starts only now because a failure of the first load is already reported through
                // OnError.
                WatchForLostResponses(service);
                OnSuccess();
            },
            exception => OnError("Failed to load inventory", "Inventory_Loading_Failed", exception.HResult));
    }

    private void WatchForLostResponses(IInventoryService service)
    {
        // The load may finish after the area was left, when a new subscription is no longer
        // wanted. The two modes use the mock API and have no responses to lose.
        if (InitParams.IsAreaLeft || Environment.IsOfflineMode || Environment.IsScenarioEditor) return;
        var transport = InitParams.ServiceLocator.Require<IVantorRestServiceAsync>();
        var handler = new LostResponseHandler(service, InitParams.ServiceLocator);
        transport.SubscribeResponseHandler(handler);
        InitParams.RegisterResponse(() =>
        {
            // Unsubscribing alone would not end a retry loop that is already running; the stop
            // flag does.
            handler.Stop();
            transport.UnsubscribeResponseHandler(handler);
        });
    }

    private static HashSet<ResourceRef<AbstractResource>> PracticeItems()
    {
        var offer = Balancing.Singleton<TutorialSingleton>();
        // Widening to one ref type lets a single set hold all three kinds; a null list adds
        // nothing.
        return [.. Widen(offer.AvailableStructures), .. Widen(offer.AvailableBrushes), .. Widen(offer.AvailableRoads)];

        static IEnumerable<ResourceRef<AbstractResource>> Widen<T>(List<ResourceRef<T>>? items)
            where T : class, IAbstractResource =>
            items?.Select(ResourceRefUtils.Convert<T, AbstractResource>) ?? [];
    }
}

/*
 * Startup step that picks the balancing source, registers the service and waits for its data. It
 * runs after the REST service, asset management and login steps it lists as dependencies. A
 * progress text is shown while loading, and the step succeeds only when the load task completes.
 */
using Korvex.Nimbral.Libs.Rest.Balancing;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Startup;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Balancing;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Loads the game's content and tuning values.</summary>
public sealed class SetupBalancingDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Balancing, [ApplicationSteps.RestService, ApplicationSteps.AssetManagement, ApplicationSteps.Login], initParams)
{
    protected override void RunLogicInternal()
    {
        IBalancingApiAsync api = Environment.IsOfflineMode
            ? new MockBalancingApi()
            : new BalancingApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());
        var service = new BalancingService(api);
        // Bound before loading starts, so the service can be resolved while its data is still on
        // the way.
        InitParams.ServiceLocator.Bind<IBalancingService>(service, Scope);
        var progress = InitParams.ServiceLocator.Require<ILoadingProgressService>();
        var text = progress.AddLocalizedText("LoadingProgress_RetrievingBalancing", "Retrieving Balancing", LoadingTextPriority.Default);
        // A failure passes on the status code of an Error, for example 404, and -1 for any other
        // exception.
        TaskRunner.Start(
            service.LoadBalancingAsync(Logger),
            () =>
            {
                progress.RemoveText(text);
                OnSuccess();
            },
            exception => OnException(exception, "Balancing_Retrieve_Error", (int)((exception as Error)?.StatusCode ?? -1)));
    }
}

/*
 * Builds the RestService first, because the task-based transport takes over its options and
 * serializer, and binds each under its own interface. Success is reported last, so a step that
 * depends on this one finds both bound.
 */
using Korvex.Nimbral.Libs.Rest.Base;
using Nimbral.ClientAPI.Handler;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates both REST transports. They share their options, so a login applies to both.</summary>
public sealed class SetupRestServiceStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.RestService, [ApplicationSteps.Services], initParams)
{
    protected override void RunLogicInternal()
    {
        var byFrames = new RestService(
            LoggerProvider.Get<RestService>(), QuendelContainer.Get<IRoutineRunner>(), Environment.TargetBackendEnvironment.BaseUri);
        InitParams.ServiceLocator.Bind<IVantorRestService>(byFrames, Scope);

        var byTasks = new VantorRestServiceAsync(byFrames.RestOptions, byFrames.Serializer, new GlobalResponseHandler());
        var maintenance = new MaintenanceModeResponseHandler();
        byTasks.SubscribeResponseHandler(maintenance);
        // Unsubscribing also takes the handler off the update provider, where subscribing had
        // registered it.
        InitParams.RegisterResponse(() => byTasks.UnsubscribeResponseHandler(maintenance));
        InitParams.ServiceLocator.Bind<IVantorRestServiceAsync>(byTasks, Scope);
        OnSuccess();
    }
}

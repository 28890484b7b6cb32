/*
 * Chooses between real and null metrics once, so that other code can use the bound services
 * without checking whether metrics are on. It then connects the backend's error responses to the
 * chosen service and registers the matching unsubscription. Success is signalled after everything
 * is bound.
 */
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Rest;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Starts the metrics, or binds null services when the balancing switches them off or there is no database.</summary>
public sealed class MetricsStartupStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Metrics,
    [ApplicationSteps.Services, ApplicationSteps.Quendel, ApplicationSteps.RestService, ApplicationSteps.Balancing],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var services = InitParams.ServiceLocator;
        var database = Balancing.Singleton<ClientMetricsSingleton>().IsEnabled ? Environment.Services.Metrics : null;
        if (database is null) Logger.Info("Client metrics are switched off");

        IMetricsService metrics = database is null ? new NullMetricsService() : new MetricsService(QuendelContainer.Get<IRoutineRunner>(), database);
        // Started before it is bound, so whoever resolves the service gets one whose processing
        // was already started.
        metrics.StartProcessing();
        services.Bind(metrics, Scope);
        services.Bind<IMetricsProbeService>(database is null ? new NullMetricsProbeService() : new MetricsProbeService(metrics), Scope);

        var rest = services.Require<IVantorRestServiceAsync>();
        var failures = new MetricsErrorResponseHandler(metrics);
        // Subscribed with the null service too, which simply discards the metrics.
        rest.SubscribeResponseHandler(failures);
        InitParams.RegisterResponse(() => rest.UnsubscribeResponseHandler(failures));
        OnSuccess();
    }
}

/*
 * Builds the analytics providers, binds the service that uses them and raises the first event
 * through it. The publisher's provider is registered in every run, the attribution provider only
 * when its settings exist. Success is signalled last, after the start event was raised.
 */
using Korvex.Vantor.System.Analytics;
using Korvex.Vantor.System.Publisher;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the analytics service and reports the start of the game.</summary>
public sealed class AnalyticsStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Analytics, [ApplicationSteps.Tivane, ApplicationSteps.Login], initParams)
{
    protected override void RunLogicInternal()
    {
        // Each key must be a single flag, because AnalyticsService looks up one flag at a time.
        var providers = new Dictionary<AnalyticsProviderTypes, IAnalyticsProvider>
        {
            [AnalyticsProviderTypes.TivaneAnalytics] = new TivaneAnalytics(InitParams.ServiceLocator.Require<ITivaneService>()),
        };
        if (Environment.Services.Attribution is { } settings)
        {
            var attribution = new LocalAttributionService();
            attribution.Start(settings.AppToken, isProduction: Environment.IsReleaseBuild, isVerbose: !Environment.IsReleaseBuild);
            providers.Add(AnalyticsProviderTypes.AttributionAnalytics, new AttributionAnalytics(attribution));
        }

        var service = new AnalyticsService(providers);
        GlobalServices.Bind<IAnalyticsService>(service);
        service.RaiseEvent(new GameStartAnalyticsEvent());
        OnSuccess();
    }
}

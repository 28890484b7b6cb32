namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the buses behind <see cref="NotificationBuses"/>. Most other steps need them.</summary>
public sealed class SetupNotificationHandlerStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.NotificationHandler, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        GlobalServices.Bind(new NotificationHandlerFactory(Logger));
        OnSuccess();
    }
}

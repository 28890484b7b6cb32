namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the notification buses.</summary>
public sealed class SetupNotificationHandlerStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.NotificationHandler, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        GlobalServices.Bind(new NotificationHandlerFactory(Logger));
        OnSuccess();
    }
}

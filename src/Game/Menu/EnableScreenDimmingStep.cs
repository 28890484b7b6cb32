namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Lets the screen sleep again; start-up keeps it awake.</summary>
public sealed class EnableScreenDimmingStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(MetaSteps.EnableScreenDimming, [ApplicationSteps.ServiceScope, ApplicationSteps.AreaModel], initParams)
{
    private const int SystemSleepTimeout = -2;

    protected override void RunLogicInternal()
    {
        Machine.Device.SleepTimeout = SystemSleepTimeout;
        OnSuccess();
    }
}

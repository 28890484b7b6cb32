namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>For the scenario editor, which does not use the publisher's platform.</summary>
public sealed class NullTivaneStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Tivane, [], initParams)
{
    protected override void RunLogicInternal() => OnSuccess();
}

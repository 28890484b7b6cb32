namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>For programs that do not talk to the publisher's platform.</summary>
public sealed class NullTivaneStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Tivane, [], initParams)
{
    protected override void RunLogicInternal() => OnSuccess();
}

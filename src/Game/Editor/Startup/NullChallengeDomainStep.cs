namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>For the scenario editor, which has no challenge service.</summary>
public sealed class NullChallengeDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(ApplicationSteps.Challenge, [], initParams)
{
    protected override void RunLogicInternal() => OnSuccess();
}

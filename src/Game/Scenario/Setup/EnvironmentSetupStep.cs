/*
 * Hands the current challenge's setup to EnvironmentSetupHelper inside the LoadSetup callback, so
 * the step reports OnSuccess or, for a null setup, OnError only once that callback runs.
 */
namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Applies the challenge's lighting to the scenario.</summary>
public sealed class EnvironmentSetupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.SetupEnvironment, [CoreSteps.AreaBounds], initParams)
{
    protected override void RunLogicInternal() => CurrentChallenge.LoadSetup(InitParams, setup =>
    {
        if (setup is null)
        {
            OnError("Challenge setup settings could not be loaded.");
            return;
        }

        EnvironmentSetupHelper.SetupEnvironment(setup);
        OnSuccess();
    });
}

/*
 * Loads the current challenge's setup, then applies its outlines and hides the buildable area,
 * using the service that the AreaBounds step has bound.
 */
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Applies the challenge's outlines to the scene.</summary>
public sealed class BuildableAreaCreationStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.BuildAreaCreation, [CoreSteps.AreaBounds], initParams)
{
    private readonly AreaBoundsCreator _areaBoundsCreator = new();

    /// <summary>
    /// Returning from here does not finish the step: OnLoaded reports success or the error once the
    /// setup arrives.
    /// </summary>
    protected override void RunLogicInternal() => CurrentChallenge.LoadSetup(InitParams, OnLoaded);

    private void OnLoaded(ChallengeSetupSettings? setup)
    {
        if (setup is null)
        {
            OnError("Challenge setup settings could not be loaded.");
            return;
        }

        _areaBoundsCreator.CreateAreaBounds(setup.AreaSettings);
        // Hidden after the outlines are applied, so the setting reaches the new ones.
        InitParams.ServiceLocator.Require<IAreaBoundsService>().SetBuildableAreaVisible(false);
        OnSuccess();
    }
}

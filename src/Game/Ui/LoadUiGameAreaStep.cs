using Korvex.Quendel.UI.UiSystem;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Loads the elements of an area's screens in advance, so that they open at once.</summary>
public sealed class LoadUiGameAreaStep(string gameArea, LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.UiGameArea, [], initParams)
{
    protected override void RunLogicInternal() =>
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().LoadGameArea(gameArea), () => OnSuccess(), exception => OnException(exception));
}

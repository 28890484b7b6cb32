using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Has the interface prepare the screens of an area.</summary>
public sealed class LoadUiGameAreaStep(string gameArea, LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.UiGameArea, [], initParams)
{
    protected override void RunLogicInternal() =>
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().LoadGameArea(gameArea), () => OnSuccess(), exception => OnException(exception));
}

using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Vantor.System.Startup;

/// <summary>Shows the area's screen in place of whatever is shown.</summary>
public sealed class SwitchToUiStateStep<TState>(
    UiPopulationParams uiStatePopulationParams,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError,
    IReadOnlyList<TaskID> dependencies)
    : BaseLoadingStep(logger, onSuccess, onError, ApplicationSteps.UiState, dependencies)
    where TState : class, IUiState, new()
{
    protected override void RunLogicInternal() =>
        TaskRunner.Start(LoadScenarioState(), () => OnSuccess(), exception => OnException(exception));

    private async global::System.Threading.Tasks.Task LoadScenarioState()
    {
        var director = QuendelContainer.Get<IUiDirector>();
        if (director.TryGetCurrentActiveState(out _)) await director.SwitchAllStates<TState>(uiStatePopulationParams);
        else await director.AddState<TState>(uiStatePopulationParams);
    }
}

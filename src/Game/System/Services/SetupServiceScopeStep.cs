using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Opens the scope in which the area's services live, and ends them with the area.</summary>
public sealed class SetupServiceScopeStep(
    ServiceScope scope,
    ServiceLocator serviceLocator,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess)
    : BaseLoadingStep(logger, onSuccess, null, ApplicationSteps.ServiceScope, null)
{
    protected override void RunLogicInternal()
    {
        serviceLocator.AddServiceScope(scope);
        registerDispose(() => serviceLocator.ClearServiceScope(scope));
        OnSuccess();
    }
}

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Adds the area's service scope, and clears it when the area is left.</summary>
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

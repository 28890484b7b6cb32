using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>A step of the main menu that starts requests and succeeds without waiting for them.</summary>
public abstract class MenuRequestStep(TaskID taskId, LoadingStepInitParams initParams)
    : BaseLoadingStep(taskId, [ApplicationSteps.ServiceScope, ApplicationSteps.AreaModel], initParams)
{
    protected abstract void StartRequests();

    protected sealed override void RunLogicInternal()
    {
        // Success first: a request that fails at once would cancel it, and the menu would never open.
        OnSuccess();
        StartRequests();
    }

    protected void OnRequestFailed(Exception exception)
    {
        if (!InitParams.IsAreaLeft) OnException(exception);
    }
}

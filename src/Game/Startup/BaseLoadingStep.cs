using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Utils;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Startup;

/// <summary>
/// Sets up one service or part of the scene while an area loads. A step must end exactly once, through
/// <see cref="Task.OnSuccess"/>, <see cref="OnError"/> or <see cref="OnException"/>; otherwise the player is stuck on the
/// loading screen.
/// </summary>
public abstract class BaseLoadingStep : Task
{
    private static readonly Action _ignoreLateSuccess = static () => { };
    private static readonly HostValue<BaseLoadingStep?> _running = new(static () => null);

    private bool _hasFinished;

    protected BaseLoadingStep(TaskID taskId, IReadOnlyList<TaskID>? prerequisites, LoadingStepInitParams initParams)
        : base(initParams.Logger, initParams.CompleteTask, initParams.GenericErrorCallback, taskId, prerequisites) =>
        InitParams = initParams;

    /// <summary>For steps that the area creates with explicit callbacks instead of init parameters.</summary>
    protected BaseLoadingStep(
        ILogger logger, SuccessCallback? onSuccess, ErrorCallback? onError, TaskID taskId, IReadOnlyList<TaskID>? prerequisites)
        : base(logger, onSuccess, onError, taskId, prerequisites) =>
        InitParams = null!;

    protected LoadingStepInitParams InitParams { get; }

    /// <summary>The scope in which the step binds its services.</summary>
    protected ServiceScope Scope => InitParams.Scope;

    protected bool HasStepFinishedWithError { get; private set; }

    /// <summary>
    /// Ties a callback to the step whose code is running, if any: an exception in it then fails that step instead of leaving it
    /// unfinished. The asset facade does this for every callback; steps need it only for other sources of callbacks.
    /// </summary>
    public static Action<T> Guard<T>(Action<T> callback) =>
        _running.Value is { } step ? value => step.Continue(() => callback(value)) : callback;

    /// <inheritdoc cref="Guard{T}"/>
    public static Action Guard(Action callback) => _running.Value is { } step ? () => step.Continue(callback) : callback;

    protected override void RunLogic() => RunAsThisStep(RunLogicInternal);

    /// <summary>The step's own work.</summary>
    protected abstract void RunLogicInternal();

    protected override void OnFinish(bool success)
    {
        _hasFinished = true;
        Logger.Debug("Loading step '{0}' took {1}s. Was success? {2}",
            TaskId, DateTimeHelper.GetElapsedTime(ExecutionStartTime).TotalSeconds, success);
        Logger.Debug("Sending tracking analytics for the loading step. {0} Was success? {1}", TaskId, success);
    }

    /// <param name="exception">The cause of the failure.</param>
    /// <param name="errorLocaId">Loca id of the message for the player; may be empty.</param>
    /// <param name="errorCode">0 or less when there is none.</param>
    protected void OnException(Exception exception, string errorLocaId = "", int errorCode = 0) =>
        OnError($"{exception.GetType().Name}:\n{exception.Message}", errorLocaId, errorCode);

    /// <inheritdoc cref="OnException"/>
    /// <param name="message">For logs and developers.</param>
    protected new void OnError(string message, string errorLocaId = "", int errorCode = 0)
    {
        HasStepFinishedWithError = true;
        OnSuccess = _ignoreLateSuccess;
        var text = $"{message} {(errorCode <= 0 ? "" : $"Error Code: {errorCode}")}";

        // Leaving the area cancels its requests.
        if (InitParams is { IsAreaLeft: true }) Logger.Info("Loading step '{0}' ended after its area was left. {1}", TaskId, text);
        else Logger.Error("OnError Invoked. {0}", text);
        base.OnError(new TaskExecutionError(errorCode, errorLocaId, message));
    }

    private void Continue(Action callback)
    {
        try
        {
            RunAsThisStep(callback);
        }
        catch (Exception exception) when (!_hasFinished)
        {
            Logger.Error(exception, "Loading step '{0}' failed in a callback", TaskId);
            OnException(exception);
        }
    }

    private void RunAsThisStep(Action action)
    {
        var outer = _running.Value;
        _running.Value = this;
        try
        {
            action();
        }
        finally
        {
            _running.Value = outer;
        }
    }
}

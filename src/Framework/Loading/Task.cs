using Korvex.Library.Logging;
using Korvex.Library.Utils;

namespace Korvex.Library.Component.TaskDependency;

/// <summary>
/// A unit of loading work with prerequisites, run by a <see cref="TaskDependencyResolver"/>. Not to be confused with the
/// .NET task.
/// </summary>
public abstract class Task
{
    protected Task(
        ILogger logger,
        SuccessCallback? onSuccess,
        ErrorCallback? onError,
        TaskID taskId,
        IReadOnlyList<TaskID>? prerequisites)
    {
        Logger = logger;
        TaskId = taskId;
        Prerequisites = prerequisites;
        OnSuccess = () =>
        {
            OnFinish(true);
            onSuccess?.Invoke(this);
        };
        OnError = error =>
        {
            OnFinish(false);
            onError?.Invoke(TaskId, error);
        };
    }

    /// <summary>Called when a task has succeeded.</summary>
    public delegate void SuccessCallback(Task completedStep);

    /// <summary>Called when a task has failed.</summary>
    public delegate void ErrorCallback(TaskID failedStep, TaskExecutionError taskExecutionError);

    public TaskID TaskId { get; }

    /// <summary>Tasks that must complete before this one starts; null or empty for none.</summary>
    public IReadOnlyList<TaskID>? Prerequisites { get; }

    protected ILogger Logger { get; }

    /// <summary>Call on the main thread when the work has succeeded.</summary>
    protected Action OnSuccess { get; set; }

    /// <summary>Call on the main thread when the work has failed.</summary>
    protected Action<TaskExecutionError> OnError { get; set; }

    protected DateTime ExecutionStartTime { get; private set; }

    public void Execute()
    {
        ExecutionStartTime = DateTimeHelper.GetNow();
        RunLogic();
    }

    /// <summary>
    /// Starts the work, which must end in <see cref="OnSuccess"/> or <see cref="OnError"/>, synchronously or later.
    /// </summary>
    protected abstract void RunLogic();

    /// <summary>Called when the task ends, before its owner is notified.</summary>
    protected abstract void OnFinish(bool success);
}

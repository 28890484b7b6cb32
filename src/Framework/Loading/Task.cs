using Korvex.Library.Logging;
using Korvex.Library.Utils;

namespace Korvex.Library.Component.TaskDependency;

/// <summary>
/// A unit of loading work that waits for others; run by a <see cref="TaskDependencyResolver"/>. Not to be confused with
/// the platform's task.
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

    public delegate void SuccessCallback(Task completedStep);

    public delegate void ErrorCallback(TaskID failedStep, TaskExecutionError taskExecutionError);

    public TaskID TaskId { get; }

    /// <summary>What must be completed before this task may start; null or empty for nothing.</summary>
    public IReadOnlyList<TaskID>? Prerequisites { get; }

    protected ILogger Logger { get; }

    /// <summary>The work calls this when it succeeded, from the main thread.</summary>
    protected Action OnSuccess { get; set; }

    /// <summary>The work calls this when it failed, from the main thread.</summary>
    protected Action<TaskExecutionError> OnError { get; set; }

    protected DateTime ExecutionStartTime { get; private set; }

    public void Execute()
    {
        ExecutionStartTime = DateTimeHelper.GetNow();
        RunLogic();
    }

    /// <summary>Starts the work, which ends now or later in <see cref="OnSuccess"/> or <see cref="OnError"/>.</summary>
    protected abstract void RunLogic();

    /// <summary>The task ended; called before its owner hears of it.</summary>
    protected abstract void OnFinish(bool success);
}

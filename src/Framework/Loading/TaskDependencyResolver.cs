using System.Collections;
using Korvex.Library.Logging;
using Korvex.Library.Utils;

namespace Korvex.Library.Component.TaskDependency;

/// <summary>
/// Runs tasks in dependency order without blocking. A completion schedules a check of the pending tasks, which a routine
/// performs once per frame.
/// </summary>
public abstract class TaskDependencyResolver
{
    private bool _shouldExecutePendingTasks;

    protected TaskDependencyResolver(ILogger logger) => Logger = logger;

    /// <summary>Maximum number of concurrent tasks; null for no limit.</summary>
    public int? MaxNumOfParallelTasks { get; set; }

    protected ILogger Logger { get; }

    protected DateTime ExecutionStartTime { get; private set; }

    /// <summary>Not yet started, in the order of <see cref="CreateTasks"/>.</summary>
    protected List<Task> PendingTasks { get; set; } = [];

    /// <summary>Started and not completed, in order of their start. A failed task stays here.</summary>
    protected List<Task> CurrentlyExecutingTasks { get; set; } = [];

    protected HashSet<TaskID> CompletedTasks { get; } = [];

    /// <summary>
    /// True after <see cref="StopExecution"/>: no more tasks start and late completions are ignored. Late failures still
    /// reach the error callback, which must check this flag.
    /// </summary>
    protected bool IsStopped { get; private set; }

    protected virtual void StartExecution()
    {
        CreateTasks();
        ExecutionStartTime = DateTimeHelper.GetNow();
        ExecutePendingTasks();
    }

    /// <summary>Builds all tasks and stores them in <see cref="PendingTasks"/>.</summary>
    protected abstract List<Task> CreateTasks();

    protected virtual void CompleteTask(Task completedTask, Action? actionToExecuteAfterCompletion)
    {
        if (IsStopped) return;

        CurrentlyExecutingTasks.Remove(completedTask);
        CompletedTasks.Add(completedTask.TaskId);
        Logger.Debug("Completed loading step '{0}'", completedTask.TaskId);
        actionToExecuteAfterCompletion?.Invoke();
        if (CurrentlyExecutingTasks.Count == 0 && PendingTasks.Count == 0) OnAllStepsCompleted();
    }

    protected virtual void ExecuteTask(Task task)
    {
        Logger.Debug("Executing loading step '{0}'...", task.TaskId);
        task.Execute();
    }

    protected virtual void OnAllStepsCompleted() =>
        Logger.Info("All loading steps completed in {0}s.", DateTimeHelper.GetElapsedTime(ExecutionStartTime).TotalSeconds);

    /// <summary>Called when the pending tasks wait for something that no task will complete.</summary>
    protected virtual void OnDeadlock(InvalidOperationException exception) => throw exception;

    /// <summary>The success callback for the tasks.</summary>
    protected void CompleteTask(Task completedTask) =>
        CompleteTask(completedTask, () => _shouldExecutePendingTasks = true);

    /// <summary>The routine that the owner starts right after <see cref="StartExecution"/>.</summary>
    protected IEnumerator CheckPendingTasks()
    {
        while (!IsStopped && (PendingTasks.Count > 0 || CurrentlyExecutingTasks.Count > 0))
        {
            if (_shouldExecutePendingTasks)
            {
                _shouldExecutePendingTasks = false;
                ExecutePendingTasks();
            }

            yield return null;
        }
    }

    /// <summary>Aborts the run. Running tasks cannot be cancelled, but their completion is ignored.</summary>
    protected void StopExecution() => IsStopped = true;

    /// <summary>True when all tasks except the given ones have completed.</summary>
    protected bool AreAllTaskCompleted(List<TaskID> stepsToIgnore) =>
        PendingTasks.Concat(CurrentlyExecutingTasks).All(task => stepsToIgnore.Contains(task.TaskId));

    private void ExecutePendingTasks()
    {
        for (var i = PendingTasks.Count - 1; i >= 0 && !IsStopped; i--)
        {
            var task = PendingTasks[i];
            if (!IsTaskReadyToExecute(task)) continue;

            PendingTasks.RemoveAt(i);
            CurrentlyExecutingTasks.Add(task);
            ExecuteTask(task);
            if (CurrentlyExecutingTasks.Count >= MaxNumOfParallelTasks) break;
        }

        CheckForUnfulfillableDependencies();
    }

    private bool IsTaskReadyToExecute(Task task) => task.Prerequisites?.All(CompletedTasks.Contains) ?? true;

    private void CheckForUnfulfillableDependencies()
    {
        if (IsStopped || _shouldExecutePendingTasks || PendingTasks.Count == 0 || CurrentlyExecutingTasks.Count > 0) return;

        var pending = string.Join(", ", PendingTasks.Select(task => task.TaskId));
        OnDeadlock(new InvalidOperationException(
            $"Pending steps '{pending}' have unfulfilled dependencies, but no steps are executing."));
    }
}

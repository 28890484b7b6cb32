/*
 * Turns the inherited dependency resolver into a loading sequence that can print its progress on a
 * label. StartLoading starts the execution and hands the CheckPendingTasks routine to the given
 * runner; the overridden resolver hooks then refresh the label and finally set
 * IsExecutionCompleted. The text is rebuilt from the resolver's own task collections, so no second
 * list has to be kept in line with them. With the debug view on, call RegisterDebugText before
 * StartLoading, or the first refreshes only log warnings.
 */
using System.Text;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>Runs an area's loading steps, in parallel or sequentially, and optionally lists them on screen.</summary>
public abstract class LoadingStepHandler : TaskDependencyResolver
{
    private readonly bool _showDebugView;
    private RichLabel? _debugText;

    protected LoadingStepHandler(ILogger logger, bool sequentialLoadingSteps, bool showDebugView)
        : base(logger)
    {
        _showDebugView = showDebugView;
        // A limit of one makes the steps run one after another; otherwise the base class's limit
        // stays.
        if (sequentialLoadingSteps) MaxNumOfParallelTasks = 1;
        Logger.Info("Begin loading steps");
    }

    public bool IsExecutionCompleted { get; protected set; }

    public void StartLoading(IRoutineRunner routineRunner)
    {
        StartExecution();
        routineRunner.StartRoutine(CheckPendingTasks());
    }

    /// <summary>Shows the steps on this label, whose parent is the panel around it.</summary>
    public void RegisterDebugText(RichLabel? debugText)
    {
        // Stored even when the debug view is off, but then the label is not written and its panel
        // is not activated here.
        _debugText = debugText;
        if (!_showDebugView) return;
        UpdateDebugText();
        debugText?.Owner.Parent?.SetActive(true);
    }

    protected override void CompleteTask(Task completedTask, Action? actionToExecuteAfterCompletion)
    {
        base.CompleteTask(completedTask, actionToExecuteAfterCompletion);
        // Drawn after the base call, so the text shows the state that call leaves behind; a
        // stopped resolver no longer touches the label.
        if (_showDebugView && !IsStopped) UpdateDebugText();
    }

    protected override void ExecuteTask(Task task)
    {
        if (_showDebugView) UpdateDebugText();
        base.ExecuteTask(task);
    }

    protected override void OnAllStepsCompleted()
    {
        base.OnAllStepsCompleted();
        Logger.Info("Completed all startup steps");
        IsExecutionCompleted = true;
    }

    /// <summary>The steps' error callback. Overrides decide how a failure is presented to the player.</summary>
    protected virtual void GenericErrorCallback(TaskID failedStep, TaskExecutionError taskExecutionError) =>
        Logger.Error(
            "Loading step {0} failed. Reason {1} - {2}",
            failedStep, taskExecutionError.ErrorCode, taskExecutionError.Message);

    private void UpdateDebugText()
    {
        // Steps can run without a label, so a missing one costs a warning per refresh and loading
        // goes on.
        if (EngineObject.IsMissing(_debugText))
        {
            Logger.Warn("Tried to show debug text for startup but ui text reference is missing.");
            return;
        }

        var text = new StringBuilder();
        AppendSteps(text, "Pending", PendingTasks.Select(task => task.TaskId));
        AppendSteps(text.AppendLine(), "Executing", CurrentlyExecutingTasks.Select(task => task.TaskId));
        AppendSteps(text.AppendLine(), "Completed", CompletedTasks);
        _debugText.Text = text.ToString();
    }

    private static void AppendSteps(StringBuilder text, string title, IEnumerable<TaskID> steps)
    {
        // An empty list still prints its heading; two pending steps give the heading and two
        // lines.
        text.AppendLine($"<b><u>{title}</u></b>");
        foreach (var step in steps) text.AppendLine(step.ID);
    }
}

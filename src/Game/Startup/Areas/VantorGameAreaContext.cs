/*
 * Runs the load of one area on top of the step handling in GameAreaContext. CreateTasks puts the
 * model and scope steps before the area's own, and ExecuteTask and CompleteTask add timing, error
 * display and progress to each step. After the last step, OnAllStepsCompleted starts
 * FinishContextLoading, which opens the screen, sends metrics and publishes the notification.
 * CompleteTask, GenericErrorCallback and FinishContextLoading check IsStopped, because they can
 * still run after the area was left.
 */
using Korvex.Engine.Assets;
using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Utils;
using Korvex.Quendel.BootstrapSystem.Runtime;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Metrics;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.Model;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;
using Task = global::System.Threading.Tasks.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Base of all areas: creates the loading steps, updates the progress bar, then shows the area's screen and publishes a
/// notification. Any failure ends in the restart warning, never in a stuck loading screen.
/// </summary>
public abstract class VantorGameAreaContext<TGameAreaModel, TObjectDependencies> : GameAreaContext<TObjectDependencies>
    where TGameAreaModel : class, IGameAreaModel
    where TObjectDependencies : ContextDependencies
{
    private readonly ContextMetrics _metrics = new();

    protected VantorGameAreaContext(
        ILogger logger, RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
        : base(logger, Environment.SequentializeLoadingSteps, Environment.DebugStartup)
    {
        (RuntimeDataCache, ServiceLocator, ContextHistory) = (runtimeDataCache, serviceLocator, contextHistory);
        // ServiceScope is a virtual call made before the derived constructor's body runs, so an
        // override must not rely on fields assigned there.
        LoadingStepParams = new LoadingStepInitParams(
            ServiceScope, serviceLocator, logger, RegisterDispose, CompleteTask, GenericErrorCallback, runtimeDataCache);
    }

    protected RuntimeDataCache RuntimeDataCache { get; }

    protected ServiceLocator ServiceLocator { get; }

    /// <summary>All areas requested since the start, this one included.</summary>
    protected IReadOnlyList<GameArea> ContextHistory { get; }

    protected LoadingStepInitParams LoadingStepParams { get; }

    /// <summary>The scope in which the steps bind their services. Read during construction.</summary>
    protected abstract ServiceScope ServiceScope { get; }

    /// <summary>Creates the step that loads the area's data model.</summary>
    protected abstract CreateAreaModelStep<TGameAreaModel> CreateAreaModelStep { get; }

    /// <summary>The area's name in loading progress and metrics.</summary>
    private string GameAreaName => GetType().Name.Replace("Context", "").Replace("Core", "Scenario");

    public override void Dispose()
    {
        base.Dispose();
        // The registry is static and holds one area's entries; the next area sets it up again in
        // OnInitialization.
        ContextRegistry.Clear();
        GC.SuppressFinalize(this);
    }

    protected override void OnInitialization()
    {
        // Stays high during the steps; OnAllStepsCompleted lowers it.
        App.Assets.Priority = LoadingPriority.High;
        ContextRegistry.InitializeRegistry(ServiceLocator);
    }

    protected sealed override List<LoadingStep> CreateTasks()
    {
        List<LoadingStep> steps =
        [
            CreateAreaModelStep,
            new SetupServiceScopeStep(ServiceScope, ServiceLocator, RegisterDispose, Logger, CompleteTask),
        ];
        // The IDs are collected before anything is added, so baseSteps holds exactly the model
        // step and the scope step.
        steps.AddRange(CreateLoadingSteps([.. steps.Select(static step => step.TaskId)]));
        if (ServiceScope != VantorServiceScope.Application)
        {
            // The IDs are collected before Add, so the step does not depend on itself, which would
            // keep it from ever starting. In the tutorial fork, which has no steps of its own, it
            // waits for two steps and is the third.
            steps.Add(new PopulateInitializationRegistryStep(Logger, CompleteTask, [.. steps.Select(static step => step.TaskId)]));
        }

        return PendingTasks = steps;
    }

    /// <summary>The area's own steps. Of those that become ready together the last one starts first.</summary>
    /// <param name="baseSteps">The steps that every area has.</param>
    protected abstract IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps);

    /// <summary>Shows the area's screen.</summary>
    protected virtual Task LoadUIState() => Task.CompletedTask;

    /// <summary>Called after the area's loading was reported, whether it succeeded or not.</summary>
    protected virtual void SendContextSpecificMetrics(IMetricsService metrics)
    {
    }

    protected override void ExecuteTask(LoadingStep task)
    {
        // Recorded first, because a step that finishes synchronously calls CompleteTask from
        // inside base.ExecuteTask.
        _metrics.OnStepStarted(task.TaskId);
        try
        {
            base.ExecuteTask(task);
        }
        catch (Exception exception)
        {
            // Independent steps still start; steps that depend on this one never do.
            Logger.Fatal("Exception occured [{0}]. In step [{1}]. Stack trace:\n{2}", exception, task.TaskId, exception.StackTrace);
            ShowSoftResetWarning(task.TaskId, exception);
        }
    }

    protected override void CompleteTask(LoadingStep completedTask, Action? actionToExecuteAfterCompletion)
    {
        // Recorded before the base call, so that metrics sent as a consequence of this completion
        // already include the step.
        _metrics.OnStepCompleted(completedTask.TaskId);
        base.CompleteTask(completedTask, actionToExecuteAfterCompletion);
        if (!IsStopped) UpdateProgressBar();
    }

    protected override void OnAllStepsCompleted()
    {
        base.OnAllStepsCompleted();
        App.Assets.Priority = LoadingPriority.BelowNormal;
        // Opening the screen is not a step, and ShowSoftResetWarning is silent once
        // IsExecutionCompleted is set, so a failure here goes to LoadingFailure directly.
        TaskRunner.Start(FinishContextLoading(), onException: exception =>
        {
            if (!IsStopped) LoadingFailure.Show(exception);
        });
    }

    protected override void OnDeadlock(InvalidOperationException exception)
    {
        // Shown first, so that the warning appears even if the base call throws.
        LoadingFailure.Show(exception);
        base.OnDeadlock(exception);
    }

    protected override void GenericErrorCallback(TaskID failedStep, TaskExecutionError taskExecutionError)
    {
        // Requests of an area that was left may still fail.
        if (IsStopped) return;
        base.GenericErrorCallback(failedStep, taskExecutionError);
        ShowSoftResetWarning(failedStep, taskExecutionError);
        SendContextMetrics(failedStep);
    }

    /// <summary>
    /// For errors that a step reports itself. After the load has completed, a late error no longer
    /// covers the area with the warning. Nothing is shown either when the scene has no
    /// ApplicationObjectDependencies.
    /// </summary>
    protected virtual void ShowSoftResetWarning(TaskID failedStep, TaskExecutionError taskExecutionError)
    {
        if (!IsExecutionCompleted) LoadingFailure.Warning?.Show(failedStep, taskExecutionError);
    }

    /// <summary>
    /// For exceptions thrown while a step starts. An override that changes the display has to cover
    /// both overloads.
    /// </summary>
    protected virtual void ShowSoftResetWarning(TaskID failedStep, Exception exception)
    {
        if (!IsExecutionCompleted) LoadingFailure.Warning?.Show(failedStep, exception);
    }

    private async Task FinishContextLoading()
    {
        await LoadUIState();
        // The area may have been left while its screen opened; it must then neither report nor
        // publish.
        if (IsStopped) return;
        // Sent after the screen has opened, so the elapsed time includes LoadUIState.
        SendContextMetrics(failedStep: null);
        if (ServiceScope == VantorServiceScope.Meta || ServiceScope == VantorServiceScope.Core) LoadingNotices.Current.Show(ServiceLocator);
        // Published last, because ApplicationContextBase may respond by finishing the start-up,
        // and the area's screen has to be open by then.
        NotificationBuses.Application
            .GetPublishAction<ContextFinishedLoadingNotification>()();
    }

    /// <summary>
    /// A null failedStep reports success. A load that fails before the metrics service is bound
    /// only leaves a log entry.
    /// </summary>
    private void SendContextMetrics(TaskID? failedStep)
    {
        if (ServiceLocator.Get<IMetricsService>() is not { } metrics)
        {
            Logger.Debug("Won't send context loading metrics, metrics service not present.");
            return;
        }

        Logger.Info("Sending context metrics...");
        _metrics.Send(metrics, GameAreaName, DateTimeHelper.GetElapsedTime(ExecutionStartTime), failedStep);
        SendContextSpecificMetrics(metrics);
    }

    private void UpdateProgressBar()
    {
        // Early application steps complete before the progress service is bound; their updates are
        // skipped, but later counts include them.
        if (!ServiceLocator.IsBound<ILoadingProgressService>()) return;
        var progress = ServiceLocator.Require<ILoadingProgressService>();
        // Steps move from pending to executing to completed, so the sum stays the total. With one
        // step in each state, this reports 1 of 3.
        progress.SetLoadingProgress(
            CompletedTasks.Count, PendingTasks.Count + CompletedTasks.Count + CurrentlyExecutingTasks.Count, GameAreaName);
        // For CoreContext the name is "Scenario": "Context" is removed, then "Core" is replaced.
        progress.SetDefaultTextByGameArea(GameAreaName);
    }
}

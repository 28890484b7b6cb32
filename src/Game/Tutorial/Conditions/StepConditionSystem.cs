/*
 * Keeps one StepProgress for each scheduled step and moves it from queued to active to finished or
 * aborted. ScheduleStep starts the enter conditions, and SetStepActive replaces them with the exit
 * and abort conditions. Tutorial events, flag changes and finished modules reach waiting
 * conditions through the three indexes. A condition reports to Resolve, where CheckStepConditions
 * decides whether a transition is due, or to UnResolve, which only withdraws it. Handlers can call
 * back in during a transition, so the collections are updated before the step events are raised.
 */
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Data;
using static Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepConditionData;

namespace Korvex.Vantor.Global.Tutorial.Conditions;

/// <summary>
/// Moves scheduled steps from queued to active to finished as their conditions are fulfilled. The tutorial service listens to the
/// first event of each pair, so conditions, which listen to the second, see a transition with its flags already applied.
/// </summary>
public sealed class StepConditionSystem(IRoutineRunner routineRunner, ITutorialDataReaderInternal tutorialDataReader)
{
    private readonly Dictionary<string, StepProgress> _stepProgress = [];
    private readonly HashSet<string> _completedSteps = [];
    private readonly HashSet<string> _activeSteps = [];
    private readonly HashSet<string> _completedModules = [];

    public event Action<ITutorialStep>? OnStepEnter;

    public event Action<ITutorialStep>? OnStepAfterEnter;

    public event Action<ITutorialStep>? OnStepAbort;

    public event Action<ITutorialStep>? OnStepAfterAbort;

    public event Action<ITutorialStep>? OnStepExit;

    public event Action<ITutorialStep>? OnStepAfterExit;

    /// <summary>While false, events are ignored.</summary>
    public bool Active { get; set; } = true;

    public IReadOnlySet<string> CompletedSteps => _completedSteps;

    public IReadOnlySet<string> ActiveSteps => _activeSteps;

    public IReadOnlySet<string> CompletedModules => _completedModules;

    /// <summary>
    /// Builds a new set on each read, whereas CompletedSteps and ActiveSteps are live views that
    /// change with the system.
    /// </summary>
    public IReadOnlySet<string> ScheduledSteps =>
        _stepProgress.Where(static entry => entry.Value.StepState == StepState.Queued).Select(static entry => entry.Key).ToHashSet();

    internal IRoutineRunner RoutineRunner => routineRunner;

    internal ITutorialDataReaderInternal TutorialDataReader => tutorialDataReader;

    internal ConditionIndex<TutorialEvent, StepEventCondition> EventListeners { get; } = new();

    internal ConditionIndex<TutorialBoolFlags, FlagsCondition> FlagListeners { get; } = new();

    internal ConditionIndex<string, ModuleCompletedCondition> ModuleListeners { get; } = new();

    /// <summary>The step may be entered, and even finished, inside the call. Throws if it is already scheduled.</summary>
    public void ScheduleStep(ITutorialStep step)
    {
        var progress = new StepProgress(step);
        progress.AddConditions(CreateConditions(step, TutorialStepTransition.Enter));
        // Must precede InitializeConditions, because Resolve looks the step up here. A duplicate
        // id throws while the new conditions are not yet subscribed, so the existing entry is left
        // untouched.
        _stepProgress.Add(step.Id, progress);
        progress.InitializeConditions();
        // Needed for a step without enter conditions, where nothing reports: 0 satisfied of 0
        // counts as fulfilled.
        CheckStepConditions(step.Id);
    }

    public void ModuleFinished(string moduleId)
    {
        // Recorded before the notification, so a condition that starts during it finds the module
        // here instead of waiting for a call that has passed.
        _completedModules.Add(moduleId);
        foreach (var condition in ModuleListeners.WaitingFor(moduleId)) condition.OnEvent();
    }

    public void FireTutorialEvent(TutorialEvent tutorialEvent)
    {
        // Active gates only these events; flag changes, finished modules and running delays still
        // take effect.
        if (tutorialEvent == TutorialEvent.None || !Active) return;
        foreach (var condition in EventListeners.WaitingFor(tutorialEvent)) condition.OnEvent();
    }

    public void FlagsAddedEvent(TutorialBoolFlags flags) => CheckFlagConditions(flags);

    public void FlagsRemovedEvent(TutorialBoolFlags flags) => CheckFlagConditions(flags);

    /// <summary>Removes a step permanently. An active one is reported as aborted.</summary>
    public void ForceRemoveStep(string stepId)
    {
        if (!_stepProgress.TryGetValue(stepId, out var progress)) return;
        // Read before RemoveStep clears it. A queued step disappears without an event.
        var wasActive = _activeSteps.Contains(stepId);
        RemoveStep(progress);
        if (wasActive) ReportAbort(progress.Step);
    }

    /// <summary>Enters a queued step now, whatever its conditions.</summary>
    public void SetStepActive(string stepId)
    {
        // Repeated reports can start several entry delays for one step. The first to elapse enters
        // it, and the others stop here.
        if (_activeSteps.Contains(stepId) || _completedSteps.Contains(stepId) || !_stepProgress.TryGetValue(stepId, out var progress)) return;
        progress.DisposeConditions();
        progress.StepState = StepState.Active;
        _activeSteps.Add(stepId);
        OnStepEnter?.Invoke(progress.Step);
        OnStepAfterEnter?.Invoke(progress.Step);
        // A handler may have ended the step. Going on would subscribe exit conditions for an entry
        // that is no longer in the dictionary.
        if (!IsCurrent(progress)) return;

        progress.AddConditions(CreateConditions(progress.Step, TutorialStepTransition.Exit));
        progress.AddConditions(CreateConditions(progress.Step, TutorialStepTransition.Abort));
        progress.InitializeConditions();
        CheckStepConditions(stepId);
    }

    /// <summary>Ends a step now, whatever its conditions.</summary>
    public void SetStepFinished(string stepId, bool abort)
    {
        if (!_stepProgress.TryGetValue(stepId, out var progress)) return;
        // Comes before the events, because StepNotActiveCondition reads ActiveSteps during
        // OnStepAfterExit and must not find this step there.
        RemoveStep(progress);
        if (abort)
        {
            ReportAbort(progress.Step);
            // Goes through the runner, because a direct call could recurse without end for a step
            // without delays whose enter and abort conditions hold at once.
            routineRunner.Invoke(ScheduleAgain, progress.Step, 0);
            return;
        }

        // Added before the events, so a StepCompletedCondition that starts in a handler finds the
        // id. SetStepActive refuses ids in this set.
        _completedSteps.Add(stepId);
        OnStepExit?.Invoke(progress.Step);
        OnStepAfterExit?.Invoke(progress.Step);
    }

    internal void Resolve(StepCondition condition, TutorialStepTransition transition)
    {
        if (!_stepProgress.TryGetValue(condition.StepId, out var progress)) return;
        progress.Satisfied(transition).Add(condition);
        CheckStepConditions(condition.StepId);
    }

    internal void UnResolve(StepCondition condition, TutorialStepTransition transition)
    {
        // Does not stop a running delay: with an EntryDelay of 2, a condition lost after 1 second
        // still leads to entry at 2.
        if (_stepProgress.TryGetValue(condition.StepId, out var progress)) progress.Satisfied(transition).Remove(condition);
    }

    private void CheckFlagConditions(TutorialBoolFlags changed)
    {
        // A FlagsCondition is registered under each of its flags, so one that waits for two is
        // checked twice when both change.
        foreach (var flag in changed.Split())
        {
            foreach (var condition in FlagListeners.WaitingFor(flag)) condition.Check();
        }
    }

    private void CheckStepConditions(string stepId)
    {
        if (!_stepProgress.TryGetValue(stepId, out var progress)) return;
        if (progress.StepState == StepState.Queued)
        {
            if (progress.CanActivate()) After(progress.Step.EntryDelay, progress, () => SetStepActive(stepId));
        }
        else if (progress.CanAbort())
        {
            // Tested before the exit, so when both are fulfilled the step aborts and is not
            // recorded as completed.
            After(progress.Step.ExitDelay, progress, () => SetStepFinished(stepId, abort: true));
        }
        else if (progress.CanExit())
        {
            After(progress.Step.ExitDelay, progress, () => SetStepFinished(stepId, abort: false));
        }
    }

    /// <summary>
    /// A delayed transition is dropped if the step has ended in the meantime, so that it cannot affect the step's next
    /// activation.
    /// </summary>
    private void After(float seconds, StepProgress progress, Action transition)
    {
        // Without a delay the transition runs inside the caller, so the step may already be gone
        // when Resolve or InitializeConditions returns.
        if (seconds > float.Epsilon) routineRunner.Invoke(RunIfCurrent, seconds);
        else transition();

        void RunIfCurrent()
        {
            if (IsCurrent(progress)) transition();
        }
    }

    /// <summary>
    /// Compares the entry, not just the id: a step that was aborted and scheduled again has a new
    /// StepProgress under the same id, and delays of the old one must fail here.
    /// </summary>
    private bool IsCurrent(StepProgress progress) => _stepProgress.GetValueOrDefault(progress.Step.Id) == progress;

    private void ScheduleAgain(ITutorialStep step)
    {
        // The module may have ended before the runner makes this call.
        if (tutorialDataReader.IsModuleActive(tutorialDataReader.GetModuleByStep(step))) ScheduleStep(step);
    }

    private void RemoveStep(StepProgress progress)
    {
        progress.Dispose();
        _stepProgress.Remove(progress.Step.Id);
        _activeSteps.Remove(progress.Step.Id);
    }

    private void ReportAbort(ITutorialStep step)
    {
        OnStepAbort?.Invoke(step);
        OnStepAfterAbort?.Invoke(step);
    }

    /// <summary>
    /// Evaluated lazily, when AddConditions enumerates it. Creating a condition does not subscribe
    /// it; Initialize does.
    /// </summary>
    private IEnumerable<StepCondition> CreateConditions(ITutorialStep step, TutorialStepTransition transition) =>
        step.GetConditions(transition).Select<TutorialStepConditionData, StepCondition>(data => data.Type switch
        {
            ConditionType.Event => new StepEventCondition(this, step.Id, transition, data.EventType),
            ConditionType.FinishedStep => new StepCompletedCondition(this, step.Id, transition, data.StepIdCondition),
            ConditionType.NotActiveStep => new StepNotActiveCondition(this, step.Id, transition, data.StepIdCondition),
            ConditionType.Flags => new FlagsCondition(this, step.Id, transition, data.Flags, data.FlagIsSet),
            ConditionType.FinishedModule => new ModuleCompletedCondition(this, step.Id, transition, data.ModuleIdCondition),
            _ => throw new NotSupportedException(data.Type.ToString()),
        });
}

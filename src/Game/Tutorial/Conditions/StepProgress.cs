/*
 * Holds the state of one scheduled step for StepConditionSystem. Conditions are added first and
 * initialized afterwards; their reports fill or empty the set for their transition, and the Can
 * methods compare that set with the step's configuration. An ended step has no state of its own,
 * since its entry is disposed and dropped.
 */
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

namespace Korvex.Vantor.Global.Tutorial.Conditions;

/// <summary>Whether a scheduled step waits, is shown or has ended.</summary>
public enum StepState
{
    Queued = 0,
    Active = 1,
}

/// <summary>A scheduled step with its live conditions, and which of them are satisfied.</summary>
internal sealed class StepProgress(ITutorialStep step) : IDisposable
{
    private readonly List<StepCondition> _stepConditions = [];
    private readonly HashSet<StepCondition> _satisfiedEnterConditions = [];
    private readonly HashSet<StepCondition> _satisfiedExitConditions = [];
    private readonly HashSet<StepCondition> _satisfiedAbortConditions = [];

    public ITutorialStep Step => step;

    /// <summary>
    /// Starts as Queued, the enum's zero value.
    /// </summary>
    public StepState StepState { get; set; }

    public HashSet<StepCondition> Satisfied(TutorialStepTransition transition) => transition switch
    {
        TutorialStepTransition.Enter => _satisfiedEnterConditions,
        TutorialStepTransition.Exit => _satisfiedExitConditions,
        _ => _satisfiedAbortConditions,
    };

    public void AddConditions(IEnumerable<StepCondition> conditions) => _stepConditions.AddRange(conditions);

    public void InitializeConditions()
    {
        // A condition that is satisfied at once can activate the step, which appends to the list.
        for (var i = 0; i < _stepConditions.Count; i++) _stepConditions[i].Initialize();
    }

    public bool CanActivate() => IsFulfilled(TutorialStepTransition.Enter, step.EnterFulfillment);

    public bool CanExit() => IsFulfilled(TutorialStepTransition.Exit, step.ExitFulfillment);

    /// <summary>
    /// The count is tested first because IsFulfilled accepts an empty list, which would abort such
    /// a step at once.
    /// </summary>
    public bool CanAbort() => step.AbortConditions.Count > 0 && IsFulfilled(TutorialStepTransition.Abort, step.AbortFulfillment);

    public void DisposeConditions()
    {
        // Disposed conditions stay in the list; a later InitializeConditions skips them.
        foreach (var condition in _stepConditions) condition.Dispose();
    }

    public void Dispose() => DisposeConditions();

    private bool IsFulfilled(TutorialStepTransition transition, TutorialStepConditionType fulfillment)
    {
        var satisfied = Satisfied(transition).Count;
        // Of three conditions, Any needs one and otherwise all three must hold. An empty list
        // gives 0 >= 0, so the transition is due immediately.
        return (fulfillment == TutorialStepConditionType.Any && satisfied > 0) || satisfied >= step.GetConditions(transition).Count;
    }
}

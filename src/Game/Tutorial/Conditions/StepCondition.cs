using Korvex.Vantor.Global.Tutorial.Config.Interfaces;

namespace Korvex.Vantor.Global.Tutorial.Conditions;

/// <summary>A live condition of a scheduled step. It listens from its initialization until it is disposed.</summary>
internal abstract class StepCondition(StepConditionSystem parent, string stepId, TutorialStepTransition transition) : IDisposable
{
    private bool _initialized;
    private bool _isDisposed;

    public string StepId => stepId;

    protected StepConditionSystem Parent => parent;

    /// <summary>Does nothing after the first call, or when an earlier condition of the list has already moved the step on.</summary>
    public void Initialize()
    {
        if (_initialized || _isDisposed) return;
        _initialized = true;
        InitializeCondition();
    }

    public void Dispose()
    {
        _isDisposed = true;
        StopListening();
    }

    /// <summary>Subscribe before reporting: a report can dispose the condition.</summary>
    protected abstract void InitializeCondition();

    protected abstract void StopListening();

    protected void Report(bool isSatisfied)
    {
        if (_isDisposed) return;
        if (isSatisfied) parent.Resolve(this, transition);
        else parent.UnResolve(this, transition);
    }
}

/// <summary>Satisfied from its event until the end of that frame.</summary>
internal sealed class StepEventCondition(StepConditionSystem parent, string stepId, TutorialStepTransition transition, TutorialEvent tutorialEvent)
    : StepCondition(parent, stepId, transition)
{
    private RoutineHandle? _pendingUnResolve;

    public void OnEvent()
    {
        Report(true);
        if (_pendingUnResolve is not null) Parent.RoutineRunner.StopRoutine(_pendingUnResolve);
        _pendingUnResolve = Parent.RoutineRunner.Invoke(() => Report(false), 0);
    }

    protected override void InitializeCondition() => Parent.EventListeners.Register(tutorialEvent, this);

    protected override void StopListening() => Parent.EventListeners.Unregister(tutorialEvent, this);
}

/// <summary>Satisfied once another step has exited normally.</summary>
internal sealed class StepCompletedCondition(StepConditionSystem parent, string stepId, TutorialStepTransition transition, string conditionStepId)
    : StepCondition(parent, stepId, transition)
{
    protected override void InitializeCondition()
    {
        if (Parent.CompletedSteps.Contains(conditionStepId)) Report(true);
        else Parent.OnStepAfterExit += OnStepExited;
    }

    protected override void StopListening() => Parent.OnStepAfterExit -= OnStepExited;

    private void OnStepExited(ITutorialStep step)
    {
        if (step.Id != conditionStepId) return;
        StopListening();
        Report(true);
    }
}

/// <summary>Satisfied while another step is not active. It is evaluated when any step is entered or exited, but not after an abort.</summary>
internal sealed class StepNotActiveCondition(StepConditionSystem parent, string stepId, TutorialStepTransition transition, string conditionStepId)
    : StepCondition(parent, stepId, transition)
{
    protected override void InitializeCondition()
    {
        Parent.OnStepAfterEnter += Evaluate;
        Parent.OnStepAfterExit += Evaluate;
        Evaluate(null);
    }

    protected override void StopListening()
    {
        Parent.OnStepAfterEnter -= Evaluate;
        Parent.OnStepAfterExit -= Evaluate;
    }

    private void Evaluate(ITutorialStep? changed) => Report(!Parent.ActiveSteps.Contains(conditionStepId));
}

/// <summary>Satisfied while all of its flags are set, or with <paramref name="isSet"/> false while at least one is not.</summary>
internal sealed class FlagsCondition(
    StepConditionSystem parent, string stepId, TutorialStepTransition transition, TutorialBoolFlags target, bool isSet)
    : StepCondition(parent, stepId, transition)
{
    /// <summary>
    /// Queries the reader rather than tracking the changes, which arrive out of order when a step reacts by changing flags.
    /// </summary>
    public void Check() => Report(Parent.TutorialDataReader.IsFlagSet(target) == isSet);

    protected override void InitializeCondition()
    {
        foreach (var flag in target.Split()) Parent.FlagListeners.Register(flag, this);
        Check();
    }

    protected override void StopListening()
    {
        foreach (var flag in target.Split()) Parent.FlagListeners.Unregister(flag, this);
    }
}

/// <summary>Satisfied once a module has finished, in this run or an earlier one.</summary>
internal sealed class ModuleCompletedCondition(StepConditionSystem parent, string stepId, TutorialStepTransition transition, string moduleId)
    : StepCondition(parent, stepId, transition)
{
    public void OnEvent() => Report(true);

    protected override void InitializeCondition()
    {
        if (Parent.CompletedModules.Contains(moduleId)) Report(true);
        else Parent.ModuleListeners.Register(moduleId, this);
    }

    protected override void StopListening() => Parent.ModuleListeners.Unregister(moduleId, this);
}

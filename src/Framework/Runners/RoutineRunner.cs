/*
 * Runs coroutines on this singleton component on behalf of code that has no component of its own.
 * The delayed and conditional calls are each wrapped in a small iterator and go through
 * StartRoutine, which needs the component that SingletonAwake stores. Before that, or while the
 * component is disabled, a start logs an error and returns null.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Core;

/// <inheritdoc/>
public sealed class RoutineRunner : ComponentSingletonTemplate<RoutineRunner>, IRoutineRunner
{
    /// <summary>
    /// Typed as Component on purpose: calls through it bind to the engine's own routine methods,
    /// which this class hides with new. Typed as RoutineRunner, StartRoutine would call itself
    /// endlessly.
    /// </summary>
    private Component? _routineComponent;

    public new RoutineHandle? StartRoutine(IEnumerator? routine)
    {
        if (routine is null) return null;

        if (IsMissing(_routineComponent) || !_routineComponent.Enabled)
        {
            QuendelLogger.Instance.Error("Trying to run routine on misconfigured routine runner.");
            return null;
        }

        return _routineComponent.StartRoutine(routine);
    }

    public new void StopRoutine(IEnumerator? routine)
    {
        if (!IsMissing(_routineComponent)) _routineComponent.StopRoutine(routine);
    }

    public new void StopRoutine(RoutineHandle? routine)
    {
        if (!IsMissing(_routineComponent)) _routineComponent.StopRoutine(routine);
    }

    public RoutineHandle? Invoke(Action? method, float time) => StartRoutine(DelayRoutine(method, time));

    /// <summary>
    /// A null method stays null rather than being wrapped in a lambda that would fail when called;
    /// the delay then runs and nothing follows.
    /// </summary>
    public RoutineHandle? Invoke<T>(Action<T>? method, T param, float time) =>
        Invoke(method is null ? null : () => method(param), time);

    public RoutineHandle? InvokeWhen(Func<bool> predicate, Action method) =>
        StartRoutine(PredicateRoutine(predicate, method));

    public RoutineHandle? InvokeWhen<T>(Func<bool> predicate, Action<T> method, T param) =>
        InvokeWhen(predicate, () => method(param));

    public RoutineHandle? InvokeWhenActive(Component? component, Action method) =>
        StartRoutine(ActivityRoutine(component, method));

    public RoutineHandle? InvokeWhenActive<T>(Component? component, Action<T> method, T param) =>
        InvokeWhenActive(component, () => method(param));

    protected override void SingletonAwake() => _routineComponent = this;

    private static IEnumerator DelayRoutine(Action? method, float time)
    {
        yield return time <= 0 ? Wait.EndOfFrame : Wait.Seconds(time);
        method?.Invoke();
    }

    private static IEnumerator PredicateRoutine(Func<bool> predicate, Action method)
    {
        yield return Wait.Until(predicate);
        method();
    }

    /// <summary>
    /// For a component that is already active, no yield is reached, so the method runs before
    /// StartRoutine returns.
    /// </summary>
    private static IEnumerator ActivityRoutine(Component? component, Action method)
    {
        while (!IsMissing(component) && !component.IsActiveAndEnabled) yield return null;
        // The loop also ends when the component is gone, so this must be tested again.
        if (!IsMissing(component)) method();
    }
}

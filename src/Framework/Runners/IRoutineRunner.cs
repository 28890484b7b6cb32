using System.Collections;
using Korvex.Engine;

namespace Korvex.Quendel.Core;

/// <summary>
/// Runs coroutines and delayed calls for objects that are not components. A routine has no owner and runs until it ends or
/// is stopped.
/// </summary>
public interface IRoutineRunner
{
    /// <summary>The first step runs synchronously. Null when nothing was started.</summary>
    RoutineHandle? StartRoutine(IEnumerator? routine);

    void StopRoutine(IEnumerator? routine);

    void StopRoutine(RoutineHandle? routine);

    /// <summary>Calls the method after a delay in scaled seconds, or at the end of the frame if the delay is 0 or less.</summary>
    RoutineHandle? Invoke(Action? method, float time);

    /// <inheritdoc cref="Invoke(Action, float)"/>
    RoutineHandle? Invoke<T>(Action<T>? method, T param, float time);

    /// <summary>Calls the method once the condition holds, which is tested once per frame.</summary>
    RoutineHandle? InvokeWhen(Func<bool> predicate, Action method);

    /// <inheritdoc cref="InvokeWhen(Func{bool}, Action)"/>
    RoutineHandle? InvokeWhen<T>(Func<bool> predicate, Action<T> method, T param);

    /// <summary>
    /// Calls the method once the component is active and enabled, possibly synchronously. Never calls it if the component
    /// is destroyed first.
    /// </summary>
    RoutineHandle? InvokeWhenActive(Component? component, Action method);

    /// <inheritdoc cref="InvokeWhenActive(Component, Action)"/>
    RoutineHandle? InvokeWhenActive<T>(Component? component, Action<T> method, T param);
}

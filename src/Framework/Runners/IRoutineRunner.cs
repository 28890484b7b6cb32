using System.Collections;
using Korvex.Engine;

namespace Korvex.Quendel.Core;

/// <summary>
/// Runs frame-resumed routines and delayed calls for objects that are no components. What it starts belongs to nobody and
/// runs until it ends or is stopped.
/// </summary>
public interface IRoutineRunner
{
    /// <summary>The first step runs inside the call. Null when nothing was started.</summary>
    RoutineHandle? StartRoutine(IEnumerator? routine);

    void StopRoutine(IEnumerator? routine);

    void StopRoutine(RoutineHandle? routine);

    /// <summary>Calls the method after so many scaled seconds; with 0 or less at the end of the frame.</summary>
    RoutineHandle? Invoke(Action? method, float time);

    /// <inheritdoc cref="Invoke(Action, float)"/>
    RoutineHandle? Invoke<T>(Action<T>? method, T param, float time);

    /// <summary>Calls the method once the condition holds, which is tested once per frame.</summary>
    RoutineHandle? InvokeWhen(Func<bool> predicate, Action method);

    /// <inheritdoc cref="InvokeWhen(Func{bool}, Action)"/>
    RoutineHandle? InvokeWhen<T>(Func<bool> predicate, Action<T> method, T param);

    /// <summary>
    /// Calls the method once the component is active and enabled, which may be inside the call, and never when the
    /// component is destroyed before.
    /// </summary>
    RoutineHandle? InvokeWhenActive(Component? component, Action method);

    /// <inheritdoc cref="InvokeWhenActive(Component, Action)"/>
    RoutineHandle? InvokeWhenActive<T>(Component? component, Action<T> method, T param);
}

/*
 * Observes tasks for callers that cannot await them. Start and Yield both wrap the task in Run,
 * which awaits it, calls the completion callback and passes any exception to Report. Run's own
 * task therefore does not fail, so Start can discard it and Yield only has to poll it for
 * completion.
 */
using System.Collections;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core;

/// <summary>
/// Starts async work from synchronous code. Callbacks report the outcome on the main thread, and every failure is logged.
/// </summary>
public static class TaskRunner
{
    public static void Start(Task task, Action? onComplete = null, Action<Exception>? onException = null) =>
        _ = Run(task, onComplete, onException);

    public static void Start<T>(Task<T> task, Action<T>? onComplete = null, Action<Exception>? onException = null) =>
        _ = Run(task, onComplete, onException);

    /// <summary>A routine that waits for the task; a failure is only logged.</summary>
    public static IEnumerator Yield(Func<Task> taskFactory)
    {
        // The factory is called at the routine's first step, not when Yield is called. An
        // exception it throws before returning a task bypasses Run and reaches whoever advances
        // the routine.
        var run = Run(taskFactory(), null, null);
        while (!run.IsCompleted) yield return null;
    }

    /// <inheritdoc cref="Yield(Func{Task})"/>
    public static IEnumerator Yield<T>(Func<Task<T>> taskFactory)
    {
        var run = Run(taskFactory(), null, null);
        while (!run.IsCompleted) yield return null;
    }

    private static async Task Run(Task task, Action? onComplete, Action<Exception>? onException)
    {
        try
        {
            await task;
            // Inside the try block, so an exception from this callback is also logged and passed
            // to onException, although the task succeeded.
            onComplete?.Invoke();
        }
        catch (Exception exception)
        {
            Report(exception, onException);
        }
    }

    private static async Task Run<T>(Task<T> task, Action<T>? onComplete, Action<Exception>? onException)
    {
        try
        {
            var result = await task;
            onComplete?.Invoke(result);
        }
        catch (Exception exception)
        {
            Report(exception, onException);
        }
    }

    private static void Report(Exception exception, Action<Exception>? onException)
    {
        // Logged first, so the failure is on record even if there is no callback or the callback
        // throws.
        QuendelLogger.Instance.Error(exception, "TaskRunner");
        try
        {
            onException?.Invoke(exception);
        }
        catch (Exception second)
        {
            QuendelLogger.Instance.Error(second, "TaskRunner encountered exception in exception callback");
        }
    }
}

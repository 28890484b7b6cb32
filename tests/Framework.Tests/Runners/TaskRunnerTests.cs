/*
 * Tests how TaskRunner hands the outcome of a task to callbacks or to a routine. Start passes
 * success to one callback and a failure, even one thrown by that callback, to another, and logs
 * it; Yield turns a task into a routine that the test steps by hand. The logger is bound in the
 * static container for each test and cleared after it.
 */
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Runners;

public sealed class TaskRunnerTests : IDisposable
{
    private readonly RecordingLogger _logger = new();

    public TaskRunnerTests() => QuendelContainer.Bind<ILogger>(_logger);

    public void Dispose() => QuendelContainer.ClearBindings();

    [Fact]
    public void A_finished_task_completes_synchronously()
    {
        var result = 0;
        TaskRunner.Start(Task.FromResult(7), value => result = value);
        // Nothing is awaited before this check, so the callback must have run inside Start.
        Assert.Equal(7, result);
    }

    [Fact]
    public void A_failing_callback_is_a_failure_too()
    {
        var failure = new InvalidOperationException();
        Exception? reported = null;

        TaskRunner.Start(Task.CompletedTask, () => throw failure, exception => reported = exception);

        Assert.Same(failure, reported);
        Assert.Equal(["Error TaskRunner"], _logger.Lines);
    }

    [Fact]
    public void Nothing_escapes_the_failure_callback()
    {
        Exception? reported = null;
        TaskRunner.Start(
            Task.FromCanceled(new CancellationToken(true)),
            null,
            exception =>
            {
                reported = exception;
                throw new InvalidOperationException();
            });

        // Awaiting a canceled task throws TaskCanceledException, which derives from this type, so
        // an exact type check would fail.
        Assert.IsAssignableFrom<OperationCanceledException>(reported);
        Assert.Equal(
            ["Error TaskRunner", "Error TaskRunner encountered exception in exception callback"], _logger.Lines);
    }

    [Fact]
    public void A_routine_waits_for_a_task_that_fails()
    {
        var source = new TaskCompletionSource();
        var routine = TaskRunner.Yield(() => source.Task);

        Assert.True(routine.MoveNext());
        source.SetException(new InvalidOperationException());

        // The failure ends the routine and is logged; MoveNext does not throw it.
        Assert.False(routine.MoveNext());
        Assert.Equal(["Error TaskRunner"], _logger.Lines);
    }
}

/*
 * Tests that StaggeredExecutor spreads queued actions over frames, drops broken ones and can
 * finish or refuse work. The tests enqueue actions built by Work or from iterator methods, then
 * call NextFrame, which triggers one update and returns the names of the steps it ran. Time stands
 * still except when a Work step moves the manual clock, so the results are exact. The logger sits
 * in the static container, which Dispose clears after each test.
 */
using System.Collections;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Runners;

public sealed class StaggeredExecutorTests : IDisposable
{
    private readonly ManualClock _clock = new();
    private readonly UpdateProvider _provider = new();
    private readonly List<string> _calls = [];
    private readonly RecordingLogger _logger = new();
    private readonly StaggeredExecutor _executor;

    public StaggeredExecutorTests()
    {
        QuendelContainer.Bind<ILogger>(_logger);
        _executor = new StaggeredExecutor(_provider, 50, 1, _clock);
    }

    public void Dispose() => QuendelContainer.ClearBindings();

    [Fact]
    public void A_frame_runs_what_fits_its_budget_and_at_least_one_step()
    {
        _executor.EnqueueAction(Work("short", 20, 4));
        _executor.EnqueueAction(Work("long", 80, 2));

        // Two steps use 40 of the 50 ms and a third would end at 60, so it waits for the next
        // frame.
        Assert.Equal("short short", NextFrame());
        // After the remaining two short steps, at 40 ms, the first long step still starts,
        // although it takes 80.
        Assert.Equal("short short long", NextFrame());
        // One 80 ms step exceeds the whole budget, yet it runs; otherwise the queue would stall
        // for good.
        Assert.Equal("long", NextFrame());
        Assert.Equal("", NextFrame());
    }

    [Fact]
    public void A_null_action_does_not_block_the_queue()
    {
        _executor.EnqueueAction(null!);
        _executor.EnqueueAction(Work("next", 0, 1));

        Assert.Equal("next", NextFrame());
    }

    [Fact]
    public void An_action_that_throws_is_dropped_and_the_next_one_runs()
    {
        // Failing throws on its second step, so the exception comes from a routine that is already
        // under way.
        _executor.EnqueueAction(new StaggerableRoutine(Failing()));
        _executor.EnqueueAction(Work("next", 0, 1));

        Assert.Equal("next", NextFrame());
        Assert.Equal("", NextFrame());
        Assert.Single(_logger.Lines, line => line.Contains("won't be executed further"));
    }

    [Fact]
    public void A_routine_pauses_at_each_wait_and_finishes_nested_ones_first()
    {
        _executor.EnqueueAction(new StaggerableRoutine(Outer()));

        // Nothing here moves the clock, so it is the wait in Inner and not the budget that ends
        // this frame.
        Assert.Equal("outer inner", NextFrame());
        Assert.Equal("", NextFrame()); // the inner one ends
        Assert.Equal("end", NextFrame());

        IEnumerator Outer()
        {
            _calls.Add("outer");
            yield return Inner();
            _calls.Add("end");
        }

        IEnumerator Inner()
        {
            _calls.Add("inner");
            yield return "a wait";
        }
    }

    [Fact]
    public void Everything_can_be_finished_at_once()
    {
        _executor.EnqueueAction(Work("a", 80, 2));
        _executor.EnqueueAction(new StaggerableRoutine(Failing()));
        _executor.EnqueueAction(Work("b", 80, 1));

        _executor.CompleteAllActions();

        // Read directly, since NextFrame would clear the list. One call did 240 ms of work without
        // a frame, and the failing routine in the middle did not keep b from running.
        Assert.Equal(["a", "a", "b"], _calls);
    }

    [Fact]
    public void A_disposed_executor_accepts_no_actions()
    {
        _executor.EnqueueAction(Work("dropped", 0, 1));
        _executor.Dispose();
        _executor.EnqueueAction(Work("refused", 0, 1));

        Assert.Equal("", NextFrame());
        Assert.Equal(["Error StaggeredExecutor: Tried to enqueue action on disposed executor!"], _logger.Lines);
    }

    private static IEnumerator Failing()
    {
        yield return null;
        throw new InvalidOperationException();
    }

    private StaggerableFunction<string> Work(string name, int milliseconds, int count) => new(
        () =>
        {
            _clock.Milliseconds += milliseconds;
            return name;
        },
        _calls.Add,
        count);

    private string NextFrame()
    {
        _calls.Clear();
        _provider.Registered?.Update();
        return string.Join(' ', _calls);
    }

    /// <summary>
    /// With a frequency of 1000, one timestamp unit is one millisecond, so elapsed times equal the
    /// amounts that Work adds.
    /// </summary>
    private sealed class ManualClock : TimeProvider
    {
        public long Milliseconds { get; set; }

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Milliseconds;
    }

    /// <summary>
    /// Holds a single registree. Deregistering clears it whatever the argument, and NextFrame then
    /// updates nothing.
    /// </summary>
    private sealed class UpdateProvider : IUpdateProvider
    {
        public IUpdateable? Registered { get; private set; }

        public bool Register(IUpdateable registree)
        {
            Registered = registree;
            return true;
        }

        public bool Deregister(IUpdateable registree)
        {
            Registered = null;
            return true;
        }
    }
}

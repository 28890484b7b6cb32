/*
 * Pins down in which frame a routine resumes after the different kinds of wait, and what stopping,
 * pausing, nesting and exceptions do to it. Most tests start the iterator Say on a component,
 * advance the host by whole frames and compare the log with the expected entries. An entry such as
 * "a1@7" holds the routine's name, its step number and the frame in which the step ran, so one
 * list comparison checks both order and timing. Frame numbers are taken relative to Time.Frame,
 * because the host has already run a frame when a test begins.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Tests;

public sealed class RoutineTests
{
    private sealed class Runner : Component;

    /// <summary>
    /// Logs step 0 when first advanced and one more step after each wait has ended, so n waits give
    /// n + 1 entries.
    /// </summary>
    private static IEnumerator Say(List<string> log, string name, params object?[] waits)
    {
        log.Add($"{name}0@{Time.Frame}");
        for (var i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            log.Add($"{name}{i + 1}@{Time.Frame}");
        }
    }

    [Fact]
    public void The_first_step_runs_synchronously_and_null_waits_for_the_next_frame()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var log = new List<string>();
        var start = Time.Frame;

        var routine = runner.StartRoutine(Say(log, "a", null, Wait.EndOfFrame, Wait.Seconds(0)));

        Assert.Equal([$"a0@{start}"], log);
        host.Run(2);
        // The null wait ends in the first frame, the end-of-frame wait later in that same frame,
        // and the wait of zero seconds still costs a frame of its own.
        Assert.Equal([$"a0@{start}", $"a1@{start + 1}", $"a2@{start + 1}", $"a3@{start + 2}"], log);
        Assert.False(routine.IsRunning);
    }

    [Fact]
    public void Repeated_end_of_frame_waits_resume_once_per_frame()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var log = new List<string>();
        var start = Time.Frame;

        runner.StartRoutine(Say(log, "a", Wait.EndOfFrame, Wait.EndOfFrame, Wait.EndOfFrame));
        host.Run(3);

        // A wait for the end of the frame that begins at the end of a frame must not be satisfied
        // by that same moment, or the three waits would collapse into one frame.
        Assert.Equal([$"a0@{start}", $"a1@{start + 1}", $"a2@{start + 2}", $"a3@{start + 3}"], log);
    }

    private sealed class Starter : Component
    {
        public List<string> Log { get; } = [];

        protected override void OnUpdate()
        {
            // Say logs its first entry inside StartRoutine, so the log is no longer empty at the
            // next update and no second routine starts.
            if (Log.Count == 0) StartRoutine(Say(Log, "a", null, null));
        }
    }

    [Fact]
    public void A_routine_started_in_update_does_not_resume_in_the_same_frame()
    {
        using var host = new TestHost();
        // The component is added between frames, so its first update belongs to the next one.
        var start = Time.Frame + 1;
        var starter = new SceneObject("r").AddComponent<Starter>();

        host.Run(3);

        Assert.Equal([$"a0@{start}", $"a1@{start + 1}", $"a2@{start + 2}"], starter.Log);
    }

    [Fact]
    public void Waits_follow_the_time_scale_or_the_real_clock_and_conditions_are_tested_from_the_next_frame_on()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var log = new List<string>();
        var start = Time.Frame;
        var tests = 0;
        Time.Scale = 0.5f;

        runner.StartRoutine(Say(log, "scaled", Wait.Seconds(1)));
        runner.StartRoutine(Say(log, "real", Wait.RealSeconds(1)));
        runner.StartRoutine(Say(log, "until", Wait.Until(() => ++tests == 2)));
        // Starting the routine must not evaluate the condition; its first test comes in the next
        // frame.
        Assert.Equal(0, tests);
        // Drops the three step 0 entries, so that the list below shows just the resumptions.
        log.Clear();
        host.Run(5, 0.5f);

        // Each frame lasts 0.5 real seconds, so the real wait of 1 second ends in frame 2. At half
        // scale a frame adds 0.25 scaled seconds, which puts the scaled wait in frame 4. The
        // condition is tested once a frame and holds at its second test, in frame 2.
        Assert.Equal([$"real1@{start + 2}", $"until1@{start + 2}", $"scaled1@{start + 4}"], log);
    }

    [Fact]
    public void An_inactive_component_pauses_its_routines()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var log = new List<string>();
        // The brackets pass an array with one null wait; a bare null would be taken as the array
        // itself and fail at its Length.
        runner.StartRoutine(Say(log, "a", [null]));

        runner.Owner.SetActive(false);
        host.Run(3);
        // The single entry is step 0 from the start; the three frames spent inactive have not
        // resumed the routine.
        Assert.Single(log);
        runner.Owner.SetActive(true);
        host.Run();

        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void The_outer_routine_resumes_in_the_step_in_which_a_nested_one_ends()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var log = new List<string>();
        var start = Time.Frame;
        var other = runner.StartRoutine(Say(log, "b", null, null));

        // The iterator n is started as a nested routine inside a's first step, while other is a
        // routine that already runs on its own.
        runner.StartRoutine(Say(log, "a", Say(log, "n", [null]), other));
        host.Run(2);

        // In the first frame n ends and a takes its next step at once, then waits for b. When b
        // ends a frame later, a resumes in that frame too and not one later.
        Assert.Equal([$"b0@{start}", $"a0@{start}", $"n0@{start}", $"b1@{start + 1}", $"n1@{start + 1}", $"a1@{start + 1}",
            $"b2@{start + 2}", $"a2@{start + 2}"], log);
    }

    [Fact]
    public void Stopping_disposes_and_an_exception_ends_only_its_routine()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();
        var disposed = false;
        var survived = false;

        IEnumerator Guarded()
        {
            try
            {
                // StartRoutine runs up to this yield, so the iterator is already inside the try
                // block when it is stopped, and disposing it runs the finally block.
                yield return null;
            }
            finally
            {
                disposed = true;
            }
        }

        IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        IEnumerator Lives()
        {
            yield return null;
            // The second wait carries this routine past the frame in which Fails throws, so
            // reaching the end proves that the others go on.
            yield return null;
            survived = true;
        }

        var guarded = runner.StartRoutine(Guarded());
        runner.StartRoutine(Fails());
        runner.StartRoutine(Lives());
        runner.StopRoutine(guarded);
        host.Run(3);

        Assert.True(disposed);
        Assert.True(survived);
        Assert.Contains(host.Log.Lines, l => l.Kind == LogKind.Exception && l.Text.Contains("on purpose"));
    }

    [Fact]
    public void A_stopped_routine_keeps_nothing_alive_however_long_it_would_have_waited()
    {
        using var host = new TestHost();
        var runner = new SceneObject("r").AddComponent<Runner>();

        var held = StopWaiting();
        GC.Collect();

        Assert.False(held.IsAlive);

        // Kept out of line so that no local of the test itself can hold the log during the
        // collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference StopWaiting()
        {
            var log = new List<string>();
            // The wait is far longer than the test, so the log can become unreachable only if
            // stopping drops the pending wait.
            runner.StopRoutine(runner.StartRoutine(Say(log, "a", Wait.Seconds(60))));
            return new WeakReference(log);
        }
    }

    [Fact]
    public void Task_delays_follow_the_hosts_clock_and_resume_on_the_main_thread()
    {
        using var host = new TestHost();
        var thread = 0;

        async Task Later()
        {
            await Task.Delay(TimeSpan.FromSeconds(20), Time.Provider);
            thread = global::System.Environment.CurrentManagedThreadId;
        }

        _ = Later();
        // Nineteen frames of one second leave the delay of 20 seconds pending, and the field still
        // holds 0; the next two frames carry the clock past it.
        host.Run(19, 1);
        Assert.Equal(0, thread);
        host.Run(2, 1);

        Assert.Equal(global::System.Environment.CurrentManagedThreadId, thread);
    }
}

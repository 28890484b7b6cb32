/*
 * Checks a runner that calls back after a delay, when an object becomes active, or when a
 * condition holds. Callbacks write to _calls, and tests compare that list between simulated frames
 * to pin down when each call comes.
 */
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Runners;

public sealed class RoutineRunnerTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly List<string> _calls = [];
    private readonly RoutineRunner _runner = RoutineRunner.Instance!;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_call_without_delay_comes_at_the_end_of_the_frame()
    {
        _runner.Invoke(_calls.Add, "now", 0);
        _runner.Invoke(_calls.Add, "later", 0.05f);
        // A missing callback is accepted and does nothing.
        _runner.Invoke(null, 0);
        Assert.Empty(_calls);

        _test.Run();
        Assert.Equal(["now"], _calls);

        _test.Run(3);
        Assert.Equal(["now", "later"], _calls);
    }

    [Fact]
    public void Waits_for_a_component_to_become_active()
    {
        var sleeper = new SceneObject("Sleeper");
        var doomed = new SceneObject("Doomed");
        sleeper.SetActive(false);
        doomed.SetActive(false);
        // The runner itself is active, so this call comes at once, without waiting for a frame.
        _runner.InvokeWhenActive(_runner, () => _calls.Add("active already"));
        _runner.InvokeWhenActive(sleeper.Transform, () => _calls.Add("woken"));
        _runner.InvokeWhenActive(doomed.Transform, () => _calls.Add("never"));
        Assert.Equal(["active already"], _calls);

        _test.Run();
        sleeper.SetActive(true);
        // Destroyed while still inactive, the object can never wake, so its callback must be
        // dropped without disturbing the others.
        EngineObject.DestroyNow(doomed);
        _test.Run();

        Assert.Equal(["active already", "woken"], _calls);
    }

    [Fact]
    public void Waits_for_a_condition()
    {
        var ready = false;
        _runner.InvokeWhen(() => ready, _calls.Add, "ready");
        // Two frames with the condition false show that it is checked again instead of once.
        _test.Run(2);
        Assert.Empty(_calls);

        ready = true;
        _test.Run();
        Assert.Equal(["ready"], _calls);
    }

    [Fact]
    public void Rejects_routines_while_disabled()
    {
        var logger = new RecordingLogger();
        QuendelContainer.Bind<ILogger>(logger);
        _runner.Enabled = false;

        // Both calls return null instead of throwing, and together they leave a single error line.
        Assert.Null(_runner.Invoke(() => { }, 0));
        Assert.Null(_runner.StartRoutine(null));
        Assert.Equal(["Error Trying to run routine on misconfigured routine runner."], logger.Lines);
    }
}

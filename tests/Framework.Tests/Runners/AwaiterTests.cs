/*
 * Checks code that waits without blocking: awaiting a condition or a number of seconds, an async
 * lock, and a counter that calls back. Simulated frames drive the waits, so a test looks at a
 * task, runs frames, and looks again.
 */
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Tests.Runners;

public sealed class AwaiterTests : IDisposable
{
    private readonly TestHost _test = new();

    public AwaiterTests() => QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Awaiting_a_condition_survives_clearing_the_container()
    {
        var ready = false;
        var wait = Wait(() => ready);
        Assert.True(Wait(() => true).IsCompleted);

        // The wait has already begun, so it must finish without the update provider bound in the
        // container.
        QuendelContainer.ClearBindings();
        ready = true;
        _test.Run();

        Assert.True(wait.IsCompletedSuccessfully);
        Assert.Empty(_test.Log.Lines);
    }

    [Theory]
    [InlineData(-1f, 0)]
    [InlineData(0f, 1)]
    [InlineData(0.05f, 3)]
    public void Awaiting_seconds_resumes_in_the_first_frame_after_them(float seconds, int frames)
    {
        var wait = Wait(seconds);
        // The task must still be open before each counted frame: a negative time completes at
        // once, zero takes one frame.
        for (var i = 0; i < frames; i++)
        {
            Assert.False(wait.IsCompleted);
            _test.Run();
        }

        Assert.True(wait.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_lock_runs_sections_one_at_a_time()
    {
        var theLock = new AsyncLock();
        var calls = new List<string>();
        var gate = new TaskCompletionSource();
        // Both sections start at once, but the second stops at the lock while the first waits at
        // the gate.
        _ = Section("first");
        _ = Section("second");
        Assert.Equal(["first in"], calls);

        gate.SetResult();
        _test.Run(2);
        Assert.Equal(["first in", "first out", "second in", "second out"], calls);

        async Task Section(string name)
        {
            using (await theLock.Lock())
            {
                calls.Add(name + " in");
                await gate.Task;
                calls.Add(name + " out");
            }
        }
    }

    [Fact]
    public void A_group_calls_back_whenever_its_count_is_reached()
    {
        var calls = 0;
        var group = new CallbackGroup(2, () => calls++);
        group.ReceiveCallback();
        Assert.Equal(0, calls);
        group.ReceiveCallback();
        // The count is not restored after firing, so a third callback fires again.
        group.ReceiveCallback();
        Assert.Equal(2, calls);

        group.SetRemainingCallbacks(1);
        Assert.Equal(2, calls);
        group.ReceiveCallback();
        Assert.Equal(3, calls);
    }

    /// <summary>
    /// These wrappers turn a directly awaited value into a task whose state can be inspected.
    /// </summary>
    private static async Task Wait(Func<bool> condition) => await condition;

    private static async Task Wait(float seconds) => await seconds;
}

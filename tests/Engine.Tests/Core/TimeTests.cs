/*
 * Checks the engine's clocks: fixed steps, delays through the time provider, the link to the real
 * clock during external work, and the agreement of the different clocks. The tests choose the
 * length of each frame themselves, so expected values follow from frame count, frame length and
 * time scale.
 */
using System.Diagnostics;

namespace Korvex.Engine.Tests;

public sealed class TimeTests
{
    private sealed class Steps : Component
    {
        public int Count { get; private set; }

        protected override void OnFixedStep() => Count++;
    }

    /// <summary>
    /// The rows fit a step of 0.02 seconds. Three frames of 0.01 give one step with 0.01 left over,
    /// and two of 0.04 at half scale add up to 0.04, hence two steps.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0.02f, 0.02f }, 1, 2)]
    [InlineData(new[] { 0.01f, 0.01f, 0.01f }, 1, 1)]
    [InlineData(new[] { 1f, 0.001f }, 1, 5)] // the excess of a long frame is dropped, not caught up
    [InlineData(new[] { 0.04f, 0.04f }, 0.5f, 2)]
    [InlineData(new[] { 1f }, 0, 0)]
    public void Fixed_steps_follow_the_scaled_time(float[] frames, float scale, int steps)
    {
        using var host = new TestHost();
        var counter = new SceneObject("counter").AddComponent<Steps>();
        Time.Scale = scale;

        foreach (var seconds in frames) host.Run(1, seconds);

        Assert.Equal(steps, counter.Count);
    }

    [Fact]
    public void Delays_that_end_together_resume_in_order()
    {
        using var host = new TestHost();
        var order = new List<int>();

        async Task Wait(int number)
        {
            await Task.Delay(TimeSpan.FromMilliseconds(1), Time.Provider);
            order.Add(number);
        }

        // The clock stands still until the next frame, whose 20 milliseconds end all twenty delays
        // together; they must then resume in the order they were started.
        for (var i = 0; i < 20; i++) _ = Wait(i);
        Assert.Empty(order);
        host.Run();

        Assert.Equal(Enumerable.Range(0, 20), order);
    }

    [Fact]
    public void Time_follows_the_real_clock_during_external_work_unless_it_is_held_back()
    {
        using var host = new TestHost();
        using var work = ExternalWork.Begin();
        var (clock, start) = (Stopwatch.StartNew(), Time.ExactRealSeconds);
        // While external work is pending, the engine's clock may not run ahead, so 0.2 seconds on
        // it take at least that long on the stopwatch.
        host.RunUntil(() => Time.ExactRealSeconds - start > 0.2);
        Assert.True(clock.Elapsed.TotalSeconds >= 0.2);

        // Held back, the pending work no longer ties the clock down, and frames of 10 seconds pass
        // 50 seconds quickly.
        using (ExternalWork.HoldBack()) host.RunUntil(() => Time.ExactRealSeconds - start > 50, seconds: 10);

        // Not a matter of speed: the game's clock never overtakes the real one while it follows it.
        Assert.True(clock.Elapsed.TotalSeconds < 50);
        // Holding back suspends the effect of the work but does not end it.
        Assert.True(ExternalWork.IsPending);
    }

    [Fact]
    public void All_clocks_of_the_program_move_with_its_frames()
    {
        using var host = new TestHost(change: static s => s with { StartTime = new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero) });
        var (real, scaled, stamp) = (Time.RealSeconds, Time.Seconds, Time.Provider.GetTimestamp());
        Time.Scale = 0;

        // Ten frames of 60 seconds make 600 real seconds, while scale 0 keeps scaled time where it
        // was.
        host.Run(10, 60);

        Assert.Equal((600, 0), (Time.RealSeconds - real, Time.Seconds - scaled));
        Assert.Equal(TimeSpan.FromMinutes(10), Time.Provider.GetElapsedTime(stamp));
        // The tolerance covers the short frame that the host ran while it was being created.
        Assert.Equal(new DateTime(2030, 1, 1, 0, 10, 0), Time.UtcNow, TimeSpan.FromSeconds(1));
    }
}

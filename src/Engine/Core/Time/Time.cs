namespace Korvex.Engine;

/// <summary>
/// The running host's clock. Time is accumulated as double, because a float loses millisecond precision after a few hours.
/// </summary>
public static class Time
{
    private static HostClock Clock => EngineHost.Current.Clock;

    /// <summary>Scaled seconds since start-up; constant during a frame.</summary>
    public static float Seconds => (float)Clock.Scaled;

    /// <summary>Scaled duration of this frame, in seconds.</summary>
    public static float Delta => Clock.Delta;

    public static float UnscaledDelta => Clock.UnscaledDelta;

    /// <summary>
    /// The real length of the frame that was drawn last, or 0 if the window did not change. After a slow frame the engine takes several
    /// short steps, which <see cref="UnscaledDelta"/> reports instead. Without a window, every step counts as drawn.
    /// </summary>
    public static float DrawnFrameSeconds => EngineHost.Current.DrawnFrameSeconds ?? UnscaledDelta;

    public static float FixedDelta => HostClock.FixedStep;

    /// <summary>Unscaled seconds since start-up.</summary>
    public static float RealSeconds => (float)Clock.Real;

    public static float SecondsSinceSceneLoad => (float)(Clock.Scaled - Clock.SceneLoadedAt);

    /// <summary>The time scale; 0 pauses scaled time.</summary>
    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = Math.Max(0, value);
    }

    public static long Frame => EngineHost.Current.Frame;

    public static double ExactSeconds => Clock.Scaled;

    public static double ExactRealSeconds => Clock.Real;

    /// <summary>The source for wall-clock time, stopwatches and task delays, so that tests can fast-forward them.</summary>
    public static TimeProvider Provider => Clock;

    public static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    internal static void SceneLoaded() => Clock.SceneLoadedAt = Clock.Scaled;
}

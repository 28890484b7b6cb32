namespace Korvex.Engine;

/// <summary>The running host's clock. Kept in double, read in float: a float alone loses milliseconds after some hours.</summary>
public static class Time
{
    private static HostClock Clock => EngineHost.Current.Clock;

    /// <summary>Scaled seconds since the start; the same value all frame.</summary>
    public static float Seconds => (float)Clock.Scaled;

    /// <summary>Scaled length of this frame.</summary>
    public static float Delta => Clock.Delta;

    public static float UnscaledDelta => Clock.UnscaledDelta;

    public static float FixedDelta => HostClock.FixedStep;

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static float RealSeconds => (float)Clock.Real;

    public static float SecondsSinceSceneLoad => (float)(Clock.Scaled - Clock.SceneLoadedAt);

    /// <summary>0 stops the scaled times.</summary>
    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = Math.Max(0, value);
    }

    public static long Frame => EngineHost.Current.Frame;

    public static double ExactSeconds => Clock.Scaled;

    public static double ExactRealSeconds => Clock.Real;

    /// <summary>UTC now, local time, stopwatches and task delays all come from here, so that a test can pass them.</summary>
    public static TimeProvider Provider => Clock;

    public static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    internal static void SceneLoaded() => Clock.SceneLoadedAt = Clock.Scaled;
}

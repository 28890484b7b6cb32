/*
 * Collects performance measurements and writes them to the log under an area and sub-area. For
 * frame rates, AddFrame gathers samples, PrepareEndOfMeasurement computes the statistics from them
 * and LogData prints the result, so the calls belong in that order; Reset then opens the next
 * window. Transitions are timed separately, by a stopwatch that runs from StartTransition to
 * EndTransition.
 */
using System.Diagnostics;
using System.Globalization;

namespace Korvex.Vantor.System.Metrics.Services;

/// <summary>The area and sub-area in which a measurement is taken.</summary>
public sealed record PerformanceDataKey(string Tag, string SubTag)
{
    public static readonly PerformanceDataKey NONE = new("none", "none");

    public override string ToString() => $"{Tag}.{SubTag}";
}

/// <summary>The frame rates of one window. The statistics are valid after <see cref="PrepareEndOfMeasurement"/>.</summary>
public sealed class PerformanceFpsData(PerformanceDataKey key)
{
    /// <summary>
    /// 256 is only the starting capacity; the list grows with longer windows.
    /// </summary>
    private readonly List<double> _fps = new(256);

    public PerformanceDataKey Key { get; private set; } = key;

    public double FpsAverage { get; private set; }

    /// <summary>The population standard deviation.</summary>
    public double FpsStdDeviation { get; private set; }

    public double FpsMin { get; private set; }

    public double FpsMax { get; private set; }

    public int TotalFrameCount => _fps.Count;

    public double CurrentFps => _fps.Count == 0 ? 0 : _fps[^1];

    public void AddFrame(double rate) => _fps.Add(rate);

    /// <summary>
    /// Clearing keeps the list's capacity for the next window. The statistics are not reset and
    /// show the previous window until PrepareEndOfMeasurement runs again.
    /// </summary>
    public void Reset(PerformanceDataKey key)
    {
        Key = key;
        _fps.Clear();
    }

    public void PrepareEndOfMeasurement()
    {
        // Min, Max and Average throw on an empty list, so a window without frames is computed as a
        // single 0.
        var samples = _fps.Count > 0 ? _fps : [0];
        FpsMin = samples.Min();
        FpsMax = samples.Max();
        FpsAverage = samples.Average();
        // FpsAverage must be set before this line, because the lambda reads it. Rates of 50 and 70
        // average 60, both squared deviations are 100, and the result is 10.
        FpsStdDeviation = Math.Sqrt(samples.Average(rate => (rate - FpsAverage) * (rate - FpsAverage)));
    }

    public void LogData() => LoggerProvider.Get<PerformanceFpsData>().Info("FPS Perf: {0} {1:n1} ± {2:n1}", Key, FpsAverage, FpsStdDeviation);
}

/// <summary>Times a transition for the log, as a profiling aid. Not used by the game.</summary>
public sealed class PerformanceTransitionData
{
    private readonly Stopwatch _transitionStopwatch = new();

    public PerformanceDataKey Key { get; private set; } = PerformanceDataKey.NONE;

    public void StartTransition(PerformanceDataKey key)
    {
        Key = key;
        _transitionStopwatch.Restart();
    }

    public void EndTransition() => _transitionStopwatch.Stop();

    public void LogData() => LoggerProvider.Get<PerformanceTransitionData>().Info(
        "Transition Perf: {0} {1} seconds", Key, _transitionStopwatch.Elapsed.TotalSeconds.ToString(CultureInfo.InvariantCulture));
}

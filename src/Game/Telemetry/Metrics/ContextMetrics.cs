using System.Diagnostics;
using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Utils;
using Korvex.Vantor.Startup.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.ScenarioSteps;

namespace Korvex.Vantor.System.Metrics;

/// <summary>Times the loading steps of one area. They are reported at the end, because most complete before the metrics service exists.</summary>
internal sealed class ContextMetrics
{
    private readonly Dictionary<TaskID, long> _startTimes = [];
    private readonly List<(string Id, double Seconds, long CompletedAt)> _completedSteps = [];

    /// <summary>Zero except in the area that showed the legal documents.</summary>
    private TimeSpan _readingTime;

    /// <summary>The current challenge's name as a tag value.</summary>
    public static string ChallengeName => InfluxDBUtils.RemoveInvalidCharacters(CurrentChallenge.Resource?.Name ?? MetricValueConstants.NONE);

    public static double SecondsSinceStartup =>
        LoadingSeconds(DateTimeHelper.GetElapsedTime(StartupSceneLoader.StartupSceneLoadedTime), StartupSceneLoader.ReadingTime);

    private static AssetDownloadInfo? Downloads => DataReaders.Cache.Find<LoadingProgressDataReader>()?.GetAssetDownloadInfo();

    private static string HaveDownloadedAssets => Downloads is null ? "false" : "true";

    public static void SendStartupTime(IMetricsService metrics, MetricMeasurement measurement, double seconds)
    {
        var downloads = Downloads.GetValueOrDefault();
        metrics.CollectData(measurement, new() { [MetricTag.HaveDownloadedAssets] = HaveDownloadedAssets }, new()
        {
            [MetricField.ElapsedTime] = seconds,
            [MetricField.DownloadedBundleCount] = downloads.DownloadedAssetCount,
            [MetricField.AverageAssetDownloadSpeedKbps] = downloads.AverageDownloadSpeedKpbs,
            [MetricField.TotalAssetDownloadSizeMb] = downloads.TotalDownloadSizeMb,
        });
    }

    // Steps are timed by the stopwatch: the game's clock does not advance within a frame.
    public void OnStepStarted(TaskID step) => _startTimes[step] = Stopwatch.GetTimestamp();

    public void OnStepCompleted(TaskID step)
    {
        if (!_startTimes.Remove(step, out var start)) return;
        var readingTime = step == ApplicationSteps.Tivane ? StartupSceneLoader.ReadingTime : TimeSpan.Zero;
        _readingTime += readingTime;
        var seconds = LoadingSeconds(Stopwatch.GetElapsedTime(start), readingTime);
        _completedSteps.Add((step.ID, seconds, DateTimeHelper.GetCurrentUnixTimestampInMilliseconds()));
    }

    /// <summary>Reports the outcome of the area's loading, and each completed step that was not reported yet.</summary>
    public void Send(IMetricsService metrics, string gameArea, TimeSpan elapsed, TaskID? failedStep)
    {
        metrics.CollectData(
            MetricMeasurement.ContextLoading,
            new()
            {
                [MetricTag.LoadingStep] = failedStep?.ID ?? MetricValueConstants.NONE,
                [MetricTag.GameArea] = gameArea,
                [MetricTag.ChallengeName] = ChallengeName,
            },
            new() { [MetricField.ElapsedTime] = LoadingSeconds(elapsed, _readingTime), [MetricField.Outcome] = failedStep is null ? 1 : 0 });

        foreach (var (id, seconds, completedAt) in _completedSteps)
        {
            metrics.CollectData(
                MetricMeasurement.LoadingStep,
                new() { [MetricTag.LoadingStep] = id, [MetricTag.GameArea] = gameArea, [MetricTag.HaveDownloadedAssets] = HaveDownloadedAssets },
                new() { [MetricField.ElapsedTime] = seconds },
                completedAt);
        }

        _completedSteps.Clear();
    }

    // The two durations may come from different clocks.
    private static double LoadingSeconds(TimeSpan elapsed, TimeSpan readingTime) => Math.Max(0, (elapsed - readingTime).TotalSeconds);
}

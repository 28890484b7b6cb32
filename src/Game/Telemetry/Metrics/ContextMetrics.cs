using System.Diagnostics;
using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Utils;
using Korvex.Vantor.Startup.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Startup.ScenarioSteps;

namespace Korvex.Vantor.System.Metrics;

/// <summary>Times the loading steps of one area. They are reported at the end, because most complete before the metrics service exists.</summary>
internal sealed class ContextMetrics
{
    private readonly Dictionary<TaskID, long> _startTimes = [];
    private readonly List<(string Id, double Seconds, long CompletedAt)> _completedSteps = [];

    /// <summary>The current challenge's name as a tag value.</summary>
    public static string ChallengeName => InfluxDBUtils.RemoveInvalidCharacters(CurrentChallenge.Resource?.Name ?? MetricValueConstants.NONE);

    public static double SecondsSinceStartup => DateTimeHelper.GetElapsedTime(StartupSceneLoader.StartupSceneLoadedTime).TotalSeconds;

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
        _completedSteps.Add((step.ID, Stopwatch.GetElapsedTime(start).TotalSeconds, DateTimeHelper.GetCurrentUnixTimestampInMilliseconds()));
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
            new() { [MetricField.ElapsedTime] = elapsed.TotalSeconds, [MetricField.Outcome] = failedStep is null ? 1 : 0 });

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
}

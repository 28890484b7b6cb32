using System.Text;
using Korvex.Engine.Devices;
using Korvex.Vantor.System.Metrics;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Finds the quality level that the device can sustain: by its model if that is known, else by a weighted score.</summary>
public static class DeviceQualityUtils
{
    public const QualityLevel MaxQualityLevel = QualityLevel.High;
    public const QualityLevel IOS_FALLBACK_QUALITY_LEVEL = QualityLevel.High;

    private static readonly ILogger _logger = LoggerProvider.Get(typeof(DeviceQualityUtils));

    public static IReadOnlyList<IAndroidQualityDetectionStrategy> AndroidQualityDetectionStrategies { get; } =
        [new AndroidAPILevelStrategy(), new MemoryStrategy(), new GraphicsMemoryStrategy(), new ResolutionDetectionStrategy()];

    private static DeviceProfile Device => Machine.Device;

    public static QualityLevel GetDeviceQualityLevel()
    {
        if (Environment.IsEditor) return MaxQualityLevel;
        if (Environment.IsAndroid) return GetAndroidDeviceQualityLevel();
        return Environment.IsIos ? GetIosDeviceQualityLevel() : (QualityLevel)Engine.Graphics.Quality.Level;
    }

    public static QualityLevel GetIosDeviceQualityLevel() => IOS_FALLBACK_QUALITY_LEVEL;

    public static QualityLevel GetAndroidDeviceQualityLevel()
    {
        var key = InfluxDBUtils.RemoveInvalidCharacters(Device.Model);
        if (TryLookupDeviceModel(key, out var level))
        {
            _logger.Info("Android Quality Level <{0}> Detected By Dictionary Lookup {1}", level, key);
            return level;
        }

        _logger.Info("Android Quality Level By Dictionary Lookup {0} Failed. Running Detection Strategies...", key);
        return GetAndroidQualityByDetectionStrategies();
    }

    public static bool TryLookupDeviceModel(string key, out QualityLevel level) =>
        DeviceQualityMapping.AndroidQualityMapping.TryGetValue(key, out level);

    public static QualityLevel GetAndroidQualityByDetectionStrategies()
    {
        var report = new StringBuilder();
        var totalWeight = 0f;
        var weightedSum = 0f;
        foreach (var strategy in AndroidQualityDetectionStrategies)
        {
            var result = strategy.GetDeviceQuality(Device);
            report.Append(strategy.GetType().Name).Append(" Result: ").Append(result.ToString()).Append('\n');
            if (result.Confidence == QualityConfidence.None) continue;
            var weight = result.Confidence.GetPercentage();
            totalWeight += weight;
            weightedSum += weight * result.Percentage;
        }

        var score = weightedSum / totalWeight;
        var level = GetQualityLevelFromPercentage(score);

        // Without a measured card nothing speaks against a weak one, so plenty of system memory alone must not give the highest level.
        if (Device.GraphicsMemoryMegabytes < 0 && level > QualityLevel.Mid) level = QualityLevel.Mid;
        var count = AndroidQualityDetectionStrategies.Count;
        _logger.Info(
            "Android Quality Level <{0}> ({1}%) Detected By {2} Detection Strategies. Avg Confidence: {3}%\n{4}",
            level, score, count, weightedSum / count, report.ToString());
        return level;
    }

    /// <summary>Equal slices of 0 to 1, each including its upper limit. NaN gives the highest level.</summary>
    public static QualityLevel GetQualityLevelFromPercentage(float score) => score switch
    {
        <= 0.25f => QualityLevel.VeryLow,
        <= 0.5f => QualityLevel.Low,
        <= 0.75f => QualityLevel.Mid,
        _ => MaxQualityLevel,
    };
}

/*
 * Turns single device properties into estimates of how powerful the device is. Each strategy reads
 * one property of the profile, compares it with fixed thresholds and returns a score together with
 * a confidence. The confidence is highest at the extremes of most scales and lower in the middle,
 * where the property says less. The strategies hold no state and do not know each other, so they
 * can run in any order.
 */
using Korvex.Engine.Devices;
using static Korvex.Vantor.Global.Quality.Services.QualityDetectionResult;

namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Estimates the device's power from one of its properties.</summary>
public interface IAndroidQualityDetectionStrategy
{
    QualityDetectionResult GetDeviceQuality(DeviceProfile device);
}

/// <summary>A newer operating system suggests newer hardware.</summary>
public sealed class AndroidAPILevelStrategy : IAndroidQualityDetectionStrategy
{
    private const int ANDROID_NOUGAT = 24;
    private const int ANDROID_OREO = 26;
    private const int ANDROID_OREO_MR1 = 27;
    private const int ANDROID_PIE = 28;
    private const int ANDROID_Q = 29;

    /// <summary>
    /// The arms are tested from top to bottom, so each one covers only what the earlier ones left
    /// over. Level 24 gives score 0 with high confidence, 26 gives 0 with medium, 27 gives 0.5 with
    /// low, and 30 reaches the last arm for score 1 with high confidence.
    /// </summary>
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"api level: {device.ApiLevel}";
        return device.ApiLevel switch
        {
            < 0 => None(),
            <= ANDROID_NOUGAT => HighConfidence(0, info),
            <= ANDROID_OREO => Confident(0, info),
            ANDROID_OREO_MR1 => LowConfidence(0.5f, info),
            ANDROID_PIE => LowConfidence(1, info),
            ANDROID_Q => Confident(1, info),
            _ => HighConfidence(1, info),
        };
    }
}

/// <summary>Estimates from system memory, in megabytes.</summary>
public sealed class MemoryStrategy : IAndroidQualityDetectionStrategy
{
    private const int VERY_HIGH_MEMORY_THRESHOLD = 5500;
    private const int HIGH_MEMORY_THRESHOLD = 4500;
    private const int LOW_MEMORY_THRESHOLD = 3500;

    /// <summary>
    /// The comparisons are strict, so a value equal to a threshold belongs to the lower band: 5500
    /// gives 0.66 with low confidence, and 3500 gives 0 with high confidence.
    /// </summary>
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"memory: {device.SystemMemoryMegabytes}";
        return device.SystemMemoryMegabytes switch
        {
            > VERY_HIGH_MEMORY_THRESHOLD => Confident(1, info),
            > HIGH_MEMORY_THRESHOLD => LowConfidence(0.66f, info),
            > LOW_MEMORY_THRESHOLD => LowConfidence(0.3f, info),
            _ => HighConfidence(0, info),
        };
    }
}

/// <summary>Estimates from graphics memory, in megabytes.</summary>
public sealed class GraphicsMemoryStrategy : IAndroidQualityDetectionStrategy
{
    private const int HIGH_MEMORY_THRESHOLD = 4000;
    private const int MEDIUM_MEMORY_THRESHOLD = 3500;
    private const int LOW_MEMORY_THRESHOLD = 2500;

    /// <summary>
    /// A negative size yields no estimate. Without that arm it would drop to the last one and count
    /// as strong evidence of a weak device. Bounds are exclusive here: 4000 scores 0.5, 2500 scores
    /// 0.
    /// </summary>
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"graphics memory: {device.GraphicsMemoryMegabytes}";
        return device.GraphicsMemoryMegabytes switch
        {
            < 0 => None(),
            > HIGH_MEMORY_THRESHOLD => HighConfidence(1, info),
            > MEDIUM_MEMORY_THRESHOLD => Confident(0.5f, info),
            > LOW_MEMORY_THRESHOLD => Confident(0.3f, info),
            _ => HighConfidence(0, info),
        };
    }
}

/// <summary>A larger display suggests a stronger device.</summary>
public sealed class ResolutionDetectionStrategy : IAndroidQualityDetectionStrategy
{
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        if (device.NativeResolution is not { } resolution) return None();
        // The longer side is used, so portrait and landscape give the same result: 1080 by 2400
        // and 2400 by 1080 both yield 2400, which scores 0.5 with low confidence.
        var maxSide = (int)Math.Max(resolution.X, resolution.Y);
        var info = $"maxSide: {maxSide}";
        return maxSide switch
        {
            >= 2900 => HighConfidence(1, info),
            >= 2500 => LowConfidence(0.75f, info),
            >= 2000 => LowConfidence(0.5f, info),
            _ => HighConfidence(0, info),
        };
    }
}

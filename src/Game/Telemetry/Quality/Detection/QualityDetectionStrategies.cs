/*
 * Rates an Android device by rules of thumb, with one strategy for each property. Each strategy
 * compares its property with fixed thresholds and returns a score from 0 for weak to 1 for strong,
 * a degree of confidence in it, and a text with the value that was read. None stands for no
 * opinion. The strategies share no state and do not call each other.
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
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"api level: {device.ApiLevel}";
        // The arms are tried from the top, so the upper bounds must ascend. Confidence is lowest
        // in the middle: 26 gives a confident 0, 27 gives 0.5 with low confidence, and 30 gives 1
        // with high confidence.
        return device.ApiLevel switch
        {
            < 0 => None(),
            <= 24 => HighConfidence(0, info),
            <= 26 => Confident(0, info),
            27 => LowConfidence(0.5f, info),
            28 => LowConfidence(1, info),
            29 => Confident(1, info),
            _ => HighConfidence(1, info),
        };
    }
}

/// <summary>Judges by system memory.</summary>
public sealed class MemoryStrategy : IAndroidQualityDetectionStrategy
{
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"memory: {device.SystemMemoryMegabytes}";
        // The bounds are exclusive and must descend. Exactly 5500 misses the first arm and gives
        // 0.66 with low confidence.
        return device.SystemMemoryMegabytes switch
        {
            > 5500 => Confident(1, info),
            > 4500 => LowConfidence(0.66f, info),
            > 3500 => LowConfidence(0.3f, info),
            _ => HighConfidence(0, info),
        };
    }
}

/// <summary>Judges by graphics memory.</summary>
public sealed class GraphicsMemoryStrategy : IAndroidQualityDetectionStrategy
{
    public QualityDetectionResult GetDeviceQuality(DeviceProfile device)
    {
        var info = $"graphics memory: {device.GraphicsMemoryMegabytes}";
        // 3000 passes only the third bound and gives a confident 0.3, while 2500 itself already
        // falls to the last arm.
        return device.GraphicsMemoryMegabytes switch
        {
            > 4000 => HighConfidence(1, info),
            > 3500 => Confident(0.5f, info),
            > 2500 => Confident(0.3f, info),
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
        // Taking the longer side makes the result independent of the orientation: 1080 by 2400 and
        // 2400 by 1080 both give 2400, hence 0.5 with low confidence.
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

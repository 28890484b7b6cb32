/*
 * Writes the tags and fields that are common to the HTTP metric lines. Tags that stay fixed for
 * the run are built once in the constructor; reachability and battery level are read from the
 * device at intervals and kept in between. DecorateTags and DecorateFields each trigger the
 * refresh themselves, so neither depends on the other being called first.
 */
using System.Globalization;
using System.Text;
using Korvex.Engine.Devices;
using Korvex.Library.Metrics;
using Korvex.Library.Metrics.InfluxDB.Http;

namespace Korvex.Vantor.System.Metrics;

/// <summary>Adds the device, the build, the network and the battery level to every line.</summary>
public sealed class DefaultMetricsInfluxDBPayloadDecoratorHTTP : IInfluxDBPayloadDecorator
{
    private const double MIN_PERIOD_IN_SECONDS = 4;

    private readonly DeviceProfile _device = Machine.Device;
    private readonly string _defaultTags;
    /// <summary>
    /// The lowest double makes the first call refresh at once, whatever the clock shows.
    /// </summary>
    private double _lastRefresh = double.MinValue;
    private Reachability _reachability;
    private float _batteryLevel;

    public DefaultMetricsInfluxDBPayloadDecoratorHTTP()
    {
        var build = Environment.BuildInfo;
        var tags = new StringBuilder();
        AppendTag(tags, MetricTag.Platform, _device.Platform.ToLowerInvariant());
        // Removes dots, commas and spaces: "Tab 7.1" becomes "Tab71".
        AppendTag(tags, MetricTag.DeviceModel, InfluxDBUtils.RemoveInvalidCharacters(_device.Model));
        AppendTag(tags, MetricTag.DeviceOperatingSystem, InfluxDBUtils.RemoveInvalidCharacters(_device.OperatingSystem));
        AppendTag(tags, MetricTag.Environment, Environment.TargetBackendEnvironment.Name);
        AppendTag(tags, MetricTag.FullVersionNumber, $"{build.BuildVersion}_{build.BranchName}");
        AppendTag(tags, MetricTag.BranchName, build.BranchName);
        _defaultTags = tags.ToString();
        LoggerProvider.Get<DefaultMetricsInfluxDBPayloadDecoratorHTTP>().Debug("Metric key provider initialized.");
    }

    public void DecorateTags(StringBuilder builder)
    {
        RefreshIfDue();
        // Every tag, this last one included, leaves a trailing comma behind it.
        AppendTag(builder.Append(_defaultTags), MetricTag.NetworkReachability, _reachability switch
        {
            Reachability.None => "NotReachable",
            Reachability.Carrier => "ReachableViaCarrierDataNetwork",
            _ => "ReachableViaLocalAreaNetwork",
        });
    }

    public void DecorateFields(StringBuilder builder)
    {
        RefreshIfDue();
        // The i suffix marks an integer in InfluxDB's line protocol; on the next line, invariant
        // culture keeps a decimal comma out of the battery level.
        builder.Append(CultureInfo.InvariantCulture, $"{MetricField.Network.ToMetricString()}={(int)_reachability}i,");
        builder.Append(CultureInfo.InvariantCulture, $"{MetricField.BatteryLevel.ToMetricString()}={_batteryLevel:G7}");
    }

    private static void AppendTag(StringBuilder builder, MetricTag tag, string? value)
    {
        InfluxDBPayloadGeneratorHTTP.AppendTagValue(builder.Append(tag.ToMetricString()).Append('='), value);
        builder.Append(',');
    }

    private void RefreshIfDue()
    {
        // After a refresh at second 10, a call at 14 still uses the stored values and one at 14.1
        // reads the device again.
        if (Time.ExactRealSeconds - _lastRefresh <= MIN_PERIOD_IN_SECONDS) return;
        _lastRefresh = Time.ExactRealSeconds;
        _reachability = _device.Reachability;

        // An unknown level is -1, and is reported as a full battery.
        _batteryLevel = Math.Abs(_device.BatteryLevel);
    }
}

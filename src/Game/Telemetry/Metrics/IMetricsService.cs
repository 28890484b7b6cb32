namespace Korvex.Vantor.System.Metrics.Services;

/// <summary>Reports measurements to the metrics database. It never blocks or fails, and the maps can be reused at once.</summary>
public interface IMetricsService : IService
{
    void StartProcessing();

    void CollectData(MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields);

    /// <summary>For a measurement that was taken earlier; the timestamp is in Unix milliseconds.</summary>
    void CollectData(
        MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields, long unixTimestamp);
}

/// <summary>Bound when metrics are switched off.</summary>
public sealed class NullMetricsService : IMetricsService
{
    public void StartProcessing()
    {
    }

    public void CollectData(MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields)
    {
    }

    public void CollectData(
        MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields, long unixTimestamp)
    {
    }
}

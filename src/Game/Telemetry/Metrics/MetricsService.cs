/*
 * Translates enum-keyed metrics into the string-keyed maps of the InfluxDB pipeline, which it
 * creates and owns. The constructor only configures the pipeline; StartProcessing initializes it
 * and Dispose disposes of it. Both CollectData methods refill the same two maps, so calls must not
 * overlap.
 */
using Korvex.Library.Metrics;

namespace Korvex.Vantor.System.Metrics.Services;

/// <summary>Converts typed metrics to their wire names and passes them to the pipeline. Main thread only.</summary>
public sealed class MetricsService : IMetricsService
{
    private readonly IMetricsHandler _metricsHandler;
    private readonly Dictionary<string, string> _cachedTagDictionary = [];
    private readonly Dictionary<string, object?> _cachedFieldDictionary = [];

    public MetricsService(IRoutineRunner routineRunner, MetricsSettings settings)
    {
        // Splits at the first dot: host "a.b.c" gives "a" and "b.c", and a host without dots gives
        // an empty second part.
        var labels = settings.Address.Host.Split('.', 2);
        // The ms precision matches the Unix milliseconds that callers pass to CollectData.
        var configuration = new InfluxDBConfigurationData(
            labels[0], labels.ElementAtOrDefault(1) ?? "", settings.Address.Port, "client_metrics", settings.SharedKey,
            MaxBatchSize: 100, MaxGatherTimeInMs: 3000, TimePrecision: "ms")
        {
            UsesHttps = settings.Address.Scheme == Uri.UriSchemeHttps,
        };
        _metricsHandler = new InfluxDBMetricsHandler(InfluxDBMetricsHandlerBase.SendingMethod.Http, configuration, routineRunner);
    }

    public void StartProcessing() => _metricsHandler.Initialize(startProcessingThread: true);

    public void CollectData(MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields)
    {
        UpdateCachedDictionaries(tags, fields);
        _metricsHandler.CollectData(measurement.ToMetricString(), _cachedTagDictionary, _cachedFieldDictionary);
    }

    /// <summary>
    /// ContextMetrics uses this for loading steps that it reports later, so that they keep their
    /// real completion time.
    /// </summary>
    public void CollectData(
        MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields, long unixTimestamp)
    {
        UpdateCachedDictionaries(tags, fields);
        _metricsHandler.CollectData(measurement.ToMetricString(), _cachedTagDictionary, _cachedFieldDictionary, unixTimestamp);
    }

    public void Dispose() => _metricsHandler.Dispose();

    private void UpdateCachedDictionaries(Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields)
    {
        // Entries of the previous metric would otherwise be sent along with this one.
        _cachedTagDictionary.Clear();
        _cachedFieldDictionary.Clear();
        foreach (var (key, value) in tags) _cachedTagDictionary[key.ToMetricString()] = value;
        foreach (var (key, value) in fields) _cachedFieldDictionary[key.ToMetricString()] = value;
    }
}

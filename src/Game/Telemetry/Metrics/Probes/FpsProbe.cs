/*
 * Collects the rate of each drawn frame while a section is active and reports the statistics as
 * one ExtendedFps metric per window. StartSection and EndSection set the key, and Update must be
 * called once per frame to advance the window. The key NONE means that no section is active, and
 * Update then does nothing.
 */
using Korvex.Vantor.Global.Quality.Data;

namespace Korvex.Vantor.System.Metrics.Services;

/// <summary>
/// Reports frame-rate statistics for each full window of three seconds. A change of section drops the window in progress, and the
/// first section begins with a warm-up, so that loading does not count. Only drawn frames count.
/// </summary>
public sealed class FpsProbe(IMetricsService metricsService) : IMetricsProbe
{
    private const float MAX_TRACKING_SECONDS = 3;
    private const float START_TRIM_DURATION = 3;

    private readonly Dictionary<MetricTag, string> _cachedMetricTags = [];
    private readonly Dictionary<MetricField, object?> _cachedMetricValues = [];
    private readonly PerformanceFpsData _fpsData = new(PerformanceDataKey.NONE);
    private readonly QualitySettingsDataReader _qualitySettingsDataReader = DataReaders.Cache.Require<QualitySettingsDataReader>();

    /// <summary>Negative during the warm-up.</summary>
    private float _currentTrackingElapsed;

    /// <summary>
    /// The old key is read before Reset replaces it: from NONE the time starts at -3, so the first
    /// report comes after about 6 seconds, while a direct change of section starts at 0 and needs
    /// 3.
    /// </summary>
    public void StartSection(string area, string subArea) =>
        Reset(new PerformanceDataKey(area, subArea), _fpsData.Key == PerformanceDataKey.NONE ? -START_TRIM_DURATION : 0);

    public void EndSection() => Reset(PerformanceDataKey.NONE, 0);

    public void Update()
    {
        if (_fpsData.Key == PerformanceDataKey.NONE) return;
        // Tested before this frame's time is added, so the frame that reaches 3 seconds still
        // belongs to its window and the current one opens the next.
        if (_currentTrackingElapsed >= MAX_TRACKING_SECONDS)
        {
            CollectAdvancedFpsData();
            Reset(_fpsData.Key, 0);
        }

        _currentTrackingElapsed += Time.UnscaledDelta;
        var drawn = Time.DrawnFrameSeconds;
        // A frame of 0.02 seconds counts as 50 per second; a duration of zero would give an
        // infinite rate.
        if (_currentTrackingElapsed >= 0 && drawn > 0) _fpsData.AddFrame(1.0 / drawn);
    }

    private void Reset(PerformanceDataKey key, float elapsed)
    {
        _fpsData.Reset(key);
        _currentTrackingElapsed = elapsed;
    }

    private void CollectAdvancedFpsData()
    {
        // A window without drawn frames sends nothing, yet Update still restarts it.
        if (_fpsData.TotalFrameCount == 0) return;
        _fpsData.PrepareEndOfMeasurement();
        _cachedMetricTags[MetricTag.ChallengeName] = ContextMetrics.ChallengeName;
        _cachedMetricTags[MetricTag.GameArea] = _fpsData.Key.Tag;
        _cachedMetricTags[MetricTag.SubGameArea] = _fpsData.Key.SubTag;
        _cachedMetricTags[MetricTag.DeviceQualitySetting] = _qualitySettingsDataReader.GetDeviceQualityLevel().ToString();
        _cachedMetricValues[MetricField.BatchSize] = _fpsData.TotalFrameCount;
        _cachedMetricValues[MetricField.FpsAverage] = _fpsData.FpsAverage;
        _cachedMetricValues[MetricField.FpsStdDeviation] = _fpsData.FpsStdDeviation;
        _cachedMetricValues[MetricField.FpsMin] = _fpsData.FpsMin;
        _cachedMetricValues[MetricField.FpsMax] = _fpsData.FpsMax;
        metricsService.CollectData(MetricMeasurement.ExtendedFps, _cachedMetricTags, _cachedMetricValues);
    }
}

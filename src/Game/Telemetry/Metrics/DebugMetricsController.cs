/*
 * Sends one fixed context-loading sample through the injected metrics service, the same entry
 * point that real measurements use; without an injected service the call does nothing.
 */
using Korvex.Vantor.System.Metrics.Services;

namespace Korvex.Vantor.System.Metrics;

/// <summary>Sends a test metric from the developers' test bench.</summary>
public sealed class DebugMetricsController : Component, IController
{
    [Inject] private IMetricsService? _metricsService;

    public void CollectMetrics() => _metricsService?.CollectData(
        MetricMeasurement.ContextLoading,
        new() { [MetricTag.LoadingStep] = MetricValueConstants.NONE },
        new() { [MetricField.ElapsedTime] = 66.6, [MetricField.Outcome] = 1 });
}

/*
 * Copies an event's id and data into a telemetry message, sends it without waiting and only logs
 * the outcome, so a failed send is not retried here.
 */
using System.Globalization;
using Korvex.Vantor.System.Publisher;
using ZRQ;

namespace Korvex.Vantor.System.Analytics;

/// <summary>Sends events to the publisher's telemetry. While that is off they are dropped, not queued.</summary>
public sealed class TivaneAnalytics(ITivaneService tivaneService) : IAnalyticsProvider
{
    private static readonly ILogger _logger = LoggerProvider.Get<TivaneAnalytics>();

    public void RaiseEvent(AnalyticsEvent analyticsEvent)
    {
        // Checked for each event, so telemetry that is switched on later takes effect with the
        // next event.
        if (tivaneService is not { IsTelemetryEnabled: true, Telemetry: { } telemetry })
        {
            _logger.Warn("Tivane Telemetry is disabled, events won't be sent");
            return;
        }

        var id = analyticsEvent.Id;
        var builder = new SDK.Telemetry.Builder();
        var entry = builder.AddEvent(id);
        // Values become text before the method returns, because the pooled map is emptied
        // afterwards while the send may still run.
        foreach (var (key, value) in analyticsEvent.Data) entry.AddKeyValue(key, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        TaskRunner.Start(ExternalWork.Track(telemetry.Send(builder.Build())), result =>
        {
            if (result.Success) _logger.Info("{0} event sent", id);
            else _logger.Error("{0} event failed with error '{1}'", id, result.Error);
        });
    }
}

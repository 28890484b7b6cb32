/*
 * Turns a server failure into one RestFailure metric. Handler filters by status and maintenance,
 * gathers the device's own addresses and combines them with the error's details. A missing
 * exception record or unreadable network interfaces leave substitute values in the metric instead
 * of preventing it.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Korvex.Vantor.System.Metrics;
using Korvex.Vantor.System.Metrics.Services;
using Nimbral.ClientAPI;

namespace Korvex.Vantor.System.Rest;

/// <summary>Reports the backend's 500 and 503 responses as metrics, except for planned maintenance.</summary>
public sealed class MetricsErrorResponseHandler(IMetricsService metricsService) : RestResponseHandler<Error>(order: 0)
{
    private static readonly ILogger _logger = LoggerProvider.Get<MetricsErrorResponseHandler>();

    protected override void Handler(Error response)
    {
        var status = (int)response.StatusCode;
        // A 404, or a 503 during maintenance, ends here and sends nothing.
        if (status is not (500 or 503) || MaintenanceModeResponseHandler.IsMaintenance(response)) return;

        _logger.Debug("Failure received, sending metric {0}", status);
        var (ipV4, ipV6) = GetIpAddress();
        // The record can be null: the code then becomes "unknown" and the message comes from the
        // response itself.
        var record = response.ExceptionDTO;
        // Status and code are tags, so failures can be grouped by them; addresses and message are
        // fields, because InfluxDB would start a new series for each distinct tag value.
        metricsService.CollectData(
            MetricMeasurement.RestFailure,
            new()
            {
                [MetricTag.RestStatusCode] = status.ToString(CultureInfo.InvariantCulture),
                [MetricTag.ExceptionCode] = record?.Code.ToString(CultureInfo.InvariantCulture) ?? "unknown",
            },
            new()
            {
                [MetricField.IpV4] = ipV4,
                [MetricField.IpV6] = ipV6,
                [MetricField.ExceptionMessage] = record is null ? response.Message : record.Message,
            });
    }

    /// <summary>The last address of each family on any interface; empty when there is none.</summary>
    private static (string IpV4, string IpV6) GetIpAddress()
    {
        try
        {
            // The list is built once, so both lookups below search the same snapshot.
            var addresses = NetworkInterface.GetAllNetworkInterfaces()
                .SelectMany(static network => network.GetIPProperties().UnicastAddresses)
                .Select(static unicast => unicast.Address)
                .ToList();
            return (Last(AddressFamily.InterNetwork), Last(AddressFamily.InterNetworkV6));

            string Last(AddressFamily family) => addresses.FindLast(address => address.AddressFamily == family)?.ToString() ?? "";
        }
        catch (NetworkInformationException)
        {
            // A sandbox may hide the interfaces; the failure is still worth reporting.
            return ("", "");
        }
    }
}

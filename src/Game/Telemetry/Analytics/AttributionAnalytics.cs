/*
 * Walks an event's data once and sorts each entry into revenue, transaction or callback parameter,
 * then hands the result to the attribution service before the data is cleared.
 */
using System.Globalization;

namespace Korvex.Vantor.System.Analytics;

/// <summary>Converts events for the attribution service. Three reserved keys carry a purchase; the rest become callback parameters.</summary>
public sealed class AttributionAnalytics(IAttributionService attribution) : IAnalyticsProvider
{
    public const string AMOUNT_KEY = "AMOUNT";
    public const string CURRENCY_KEY = "CURRENCY";
    public const string TRANSACTION_ID_KEY = "TRANSACTION_ID";

    private static readonly ILogger _logger = LoggerProvider.Get<AttributionAnalytics>();

    public void RaiseEvent(AnalyticsEvent analyticsEvent)
    {
        var tracked = new AttributionEvent(analyticsEvent.Id);
        foreach (var (key, value) in analyticsEvent.Data)
        {
            // The amount pulls in its currency, so an amount without a currency entry throws; 499
            // and "EUR" become the revenue (499.0, "EUR").
            if (key == AMOUNT_KEY) tracked.Revenue = ((int)value!, Text(analyticsEvent.Data[CURRENCY_KEY]));
            else if (key == TRANSACTION_ID_KEY) tracked.TransactionId = Text(value);
            else if (key != CURRENCY_KEY) tracked.CallbackParameters.Add((key, Text(value)));
        }

        attribution.Track(tracked);
        _logger.Info("{0} event sent", analyticsEvent.Id);
    }

    /// <summary>
    /// Invariant culture keeps 1.5 as "1.5" under every system language; null becomes an empty
    /// text.
    /// </summary>
    private static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}

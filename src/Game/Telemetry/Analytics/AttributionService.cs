namespace Korvex.Vantor.System.Analytics;

/// <summary>The attribution provider's own interface.</summary>
public interface IAttributionService
{
    void Start(string appToken, bool isProduction, bool isVerbose);

    void Track(AttributionEvent attributionEvent);
}

/// <summary>An event in the attribution service's form.</summary>
public sealed class AttributionEvent(string token)
{
    public string Token { get; } = token;

    public (double Amount, string Currency)? Revenue { get; set; }

    public string? TransactionId { get; set; }

    public List<(string Key, string Value)> CallbackParameters { get; } = [];
}

/// <summary>The desktop's attribution service. It logs one line per call, without tokens, and sends nothing anywhere.</summary>
public sealed class LocalAttributionService : IAttributionService
{
    private static readonly ILogger _logger = LoggerProvider.Get<LocalAttributionService>();

    private bool _isVerbose;

    public void Start(string appToken, bool isProduction, bool isVerbose)
    {
        _isVerbose = isVerbose;
        _logger.Info("Attribution started ({0})", isProduction ? "production" : "sandbox");
    }

    public void Track(AttributionEvent attributionEvent) => _logger.Info(
        "Attribution event: revenue {0}, transaction {1} {2}",
        attributionEvent.Revenue, attributionEvent.TransactionId, _isVerbose ? string.Join(" ", attributionEvent.CallbackParameters) : "");
}

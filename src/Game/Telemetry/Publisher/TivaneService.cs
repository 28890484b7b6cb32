using ZRQ;
using Document = ZRQ.SDK.Legal.Result.Document;

namespace Korvex.Vantor.System.Publisher;

/// <summary>Holds the SDK context after its start-up, and the legal documents that the player has not accepted yet.</summary>
public sealed class TivaneService : ITivaneService
{
    private static readonly ILogger _logger = LoggerProvider.Get<TivaneService>();

    private readonly SDK.Context? _tivaneContext;
    private readonly List<Document> _telemetryLegalDocuments = [];

    /// <summary>An inert service, for a platform that the settings file switches off.</summary>
    public TivaneService()
    {
    }

    /// <param name="context">Null when the start-up failed; the service is then inert.</param>
    /// <param name="legalDocuments">The pending documents.</param>
    public TivaneService(SDK.Context? context, IReadOnlyList<Document>? legalDocuments)
    {
        if (context is null)
        {
            _logger.Error("Tivane SDK failed to start");
            return;
        }

        _tivaneContext = context;
        if (legalDocuments is not { Count: > 0 }) return;

        _logger.Info("Tivane SDK has {0} legal documents pending to be signed", legalDocuments.Count);
        _telemetryLegalDocuments.AddRange(legalDocuments.Order(Comparer<Document>.Create(DocumentComparer)));
    }

    public bool IsTelemetryEnabled => _tivaneContext is not null && _telemetryLegalDocuments.Count == 0;

    public SDK.Telemetry? Telemetry => _tivaneContext?.Telemetry;

    /// <summary>Sorts notices before privacy documents.</summary>
    public static int DocumentComparer(Document a, Document b) => (a.Type, b.Type) switch
    {
        (SDK.Legal.DocumentType.Notice, SDK.Legal.DocumentType.Privacy) => -1,
        (SDK.Legal.DocumentType.Privacy, SDK.Legal.DocumentType.Notice) => 1,
        _ => 0,
    };

    public IReadOnlyList<Document> GetLegalDocuments() => [.. _telemetryLegalDocuments];

    public async Task<bool> SignLegalDocumentAsync(Document document)
    {
        if (_tivaneContext is not { } context) return false;

        var result = await ExternalWork.Run(() => context.Legal.MarkAsViewed(document));
        if (result.Success) _telemetryLegalDocuments.Remove(document);
        return result.Success;
    }
}

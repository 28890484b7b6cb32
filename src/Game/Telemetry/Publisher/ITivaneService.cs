using ZRQ;

namespace Korvex.Vantor.System.Publisher;

/// <summary>The game's access to the publisher's platform: the legal documents to accept, and telemetry once they are accepted.</summary>
public interface ITivaneService : IService
{
    /// <summary>True when the SDK has started and no document is pending.</summary>
    bool IsTelemetryEnabled { get; }

    /// <summary>Null when the SDK did not start.</summary>
    SDK.Telemetry? Telemetry { get; }

    /// <summary>Returns a snapshot of the pending documents, notices first.</summary>
    IReadOnlyList<SDK.Legal.Result.Document> GetLegalDocuments();

    /// <summary>Records a pending document as viewed. After a failure it stays pending.</summary>
    Task<bool> SignLegalDocumentAsync(SDK.Legal.Result.Document document);
}

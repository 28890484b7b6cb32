/*
 * Answers requests for legal texts from a list held in memory, and keeps each account's viewed
 * titles in the database. Routes maps the paths to handlers: the reading ones allow anonymous
 * callers, while those for viewed titles work on the call's account. Describe gives clients a link
 * to the plain-text page, which Find resolves to the same translation.
 */
using Korvex.LocalServices.Store;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher.Legal;

/// <summary>Serves the legal documents and records which of them an account has viewed.</summary>
internal sealed class LegalRoutes(IReadOnlyList<LegalDocument> documents) : IPublisherFeature
{
    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", "legal/documents/list", List) { AllowAnonymous = true },
        new("GET", "legal/documents/{type}", GetAllOfType) { AllowAnonymous = true },
        new("GET", "legal/documents/{type}/{title}", call => new JObject { ["document"] = Describe(call, Find(call)) }) { AllowAnonymous = true },
        new("GET", "legal/pages/{type}/{title}", call => PublisherResponse.Text(Find(call).Text)) { AllowAnonymous = true },
        new("GET", "legal/documents/viewed", GetViewed),
        new("PUT", "legal/documents/viewed", MarkAsViewed),
    ];

    public bool Merge(Connection database, long source, long target)
    {
        // A row that would collide with one of the target's is skipped and stays with the source,
        // so a title viewed by both accounts does not stop the merge.
        database.Execute("UPDATE OR IGNORE publisher_viewed_documents SET account = $1 WHERE account = $2", target, source);
        return true;
    }

    private static object GetViewed(PublisherCall call) => new
    {
        viewed = call.Database.Query("SELECT title FROM publisher_viewed_documents WHERE account = $1", static row => row.GetString(0), call.Account),
    };

    /// <summary>
    /// The title may hold spaces or slashes and must be escaped; the type is one of
    /// LegalFile.Types, which need no escaping.
    /// </summary>
    private static JObject Describe(PublisherCall call, LegalDocument document) => new()
    {
        ["title"] = document.Title,
        ["type"] = document.Type,
        ["text"] = document.Text,
        ["language"] = document.Language,
        ["url"] = $"{call.BaseAddress}legal/pages/{document.Type}/{Uri.EscapeDataString(document.Title)}?language={Uri.EscapeDataString(document.Language)}",
    };

    private static PublisherException NoDocument() => PublisherException.NotFound("no-document", "No such document");

    private JObject List(PublisherCall call) => new()
    {
        ["documents"] = new JArray(documents
            .DistinctBy(static document => $"{document.Type}/{document.Title}")
            .Select(static document => new JObject { ["title"] = document.Title, ["type"] = document.Type })),
    };

    private JObject GetAllOfType(PublisherCall call)
    {
        // An unknown type is an error, but a known type without documents in the wanted language
        // gives an empty array. Unlike Find, this does not fall back to another language.
        var type = LegalFile.Types.Contains(call.Values["type"]) ? call.Values["type"] : throw NoDocument();
        var language = call.Query("language") ?? LegalDocument.DefaultLanguage;
        var found = documents.Where(document => document.Type == type && document.Language == language);
        return new JObject { ["documents"] = new JArray(found.Select(document => Describe(call, document))) };
    }

    /// <summary>Falls back to the first translation, because a listed document that cannot be downloaded fails the SDK's start-up.</summary>
    private LegalDocument Find(PublisherCall call)
    {
        var translations = documents.Where(document => document.Type == call.Values["type"] && document.Title == call.Values["title"]).ToList();
        return translations.Find(document => document.Language == call.Query("language")) ?? translations.FirstOrDefault() ?? throw NoDocument();
    }

    private object? MarkAsViewed(PublisherCall call)
    {
        var title = call.RequiredQuery("title");
        // Only the title is compared, so viewing one translation counts for all of them. Repeating
        // the request changes nothing.
        if (!documents.Any(document => document.Title == title)) throw NoDocument();
        call.Database.Execute("INSERT OR IGNORE INTO publisher_viewed_documents (account, title) VALUES ($1, $2)", call.Account, title);
        return null;
    }
}

using Korvex.LocalServices.Publisher.Accounts;
using Korvex.LocalServices.Publisher.Storage;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;

namespace Korvex.LocalServices.Publisher;

/// <summary>The context of one request to the publisher platform.</summary>
internal sealed class PublisherCall(HttpRequest request, DateTimeOffset now, string baseAddress, FileStore files)
{
    private PublisherSession? _session;

    /// <summary>The decoded values of the route's placeholders.</summary>
    public Dictionary<string, string> Values { get; } = [];

    public IHeaderDictionary Headers => request.Headers;

    /// <summary>The time of the request; it does not advance while the request runs.</summary>
    public DateTimeOffset Now { get; } = now;

    /// <summary>The platform's base URL, ending in "/".</summary>
    public string BaseAddress { get; } = baseAddress;

    /// <summary>The raw request body.</summary>
    public byte[] Received { get; set; } = [];

    public FileStore Files { get; } = files;

    /// <summary>The body of a route that sets <see cref="PublisherRoute.ReceivesFile"/>. It is deleted if the request fails.</summary>
    public StoredFile File
    {
        get => field ?? throw new InvalidOperationException("This route receives no file");
        set;
    }

    public Connection Database
    {
        get => field ?? throw new InvalidOperationException("The database is only available inside a route handler");
        set;
    }

    public PublisherSession Session
    {
        get => _session ?? throw new InvalidOperationException("This route has no session");
        set => _session = value;
    }

    /// <summary>On an anonymous route, the session if the request names one. An invalid one rejects the request.</summary>
    public PublisherSession? OptionalSession => _session ??= Headers.Authorization.Count == 0 ? null : PublisherSession.Require(this);

    /// <summary>The public id of the caller's account; null on anonymous routes.</summary>
    public string? UserId => _session?.UserId;

    /// <summary>The row number of the caller's account.</summary>
    public long Account => Session.Account;

    public string? Query(string name) => request.Query.TryGetValue(name, out var values) ? values[0] : null;

    public string RequiredQuery(string name) =>
        Query(name) is { Length: > 0 } value ? value : throw PublisherException.InvalidInput("missing-parameter", $"'{name}' is missing");

    public JsonInput Body() => JsonInput.Parse(Received);

    /// <summary>Returns the route's {namespace}, or rejects a session of another game.</summary>
    public string RequireNamespace() => Session.RequireNamespace(Values["namespace"]).Namespace;

    /// <summary>Answers 304 if the request's If-None-Match header names the ETag, and with the response otherwise.</summary>
    public PublisherResponse IfModified(string etag, Func<PublisherResponse> respond)
    {
        var isCurrent = Headers.IfNoneMatch.ToString().Split(',', StringSplitOptions.TrimEntries).Any(tag => tag == etag || tag == "W/" + etag || tag == "*");
        return (isCurrent ? PublisherResponse.NotModified : respond()) with { ETag = etag };
    }
}

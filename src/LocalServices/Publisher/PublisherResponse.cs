using System.Globalization;
using System.Text;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Publisher.Storage;
using Microsoft.AspNetCore.Http;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher;

/// <summary>A response of the publisher platform: the JSON envelope, or raw content.</summary>
internal sealed record PublisherResponse(int Status, byte[] Body, string ContentType)
{
    private static readonly JsonSerializer _serializer = new() { NullValueHandling = NullValueHandling.Ignore };

    public static PublisherResponse NotModified { get; } = new(304, [], "");

    public string? ETag { get; init; }

    /// <summary>Takes the place of <see cref="Body"/>. Whoever holds the response disposes it.</summary>
    public Stream? Content { get; private init; }

    /// <summary>Formats a time from the database, in Unix milliseconds, as ISO 8601.</summary>
    public static string Timestamp(long time) =>
        DateTimeOffset.FromUnixTimeMilliseconds(time).ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture);

    public static PublisherResponse File(Stream content) => new(200, [], "application/octet-stream") { Content = content };

    public static PublisherResponse Text(string text) => new(200, Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8");

    /// <summary>Converts an object as <see cref="Ok"/> does: members that are null are left out.</summary>
    public static JObject ToJson(object value) => value as JObject ?? JObject.FromObject(value, _serializer);

    /// <param name="result">The result of a route's handler.</param>
    public static PublisherResponse Ok(object? result) => result switch
    {
        PublisherResponse response => response,
        null => Envelope(200, "OK", []),
        _ => Envelope(200, "OK", ToJson(result)),
    };

    public static PublisherResponse Failure(PublisherException error) => Envelope(error.Status, "Failure", new JObject
    {
        ["error"] = new JObject { ["category"] = error.Category, ["subCategory"] = error.SubCategory, ["details"] = error.Message },
    });

    public async Task Send(HttpResponse http)
    {
        http.StatusCode = Status;
        if (ETag is not null) http.Headers.ETag = ETag;
        if (Content is not null) await SendContent(Content, http).ConfigureAwait(false);
        else if (Status != NotModified.Status) await new Response(Status, Body, ContentType).Send(http).ConfigureAwait(false);
    }

    private async Task SendContent(Stream content, HttpResponse http)
    {
        http.ContentType = ContentType;
        http.ContentLength = content.Length;
        try
        {
            await content.CopyToAsync(http.Body, FileStore.BufferSize, http.HttpContext.RequestAborted).ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // The headers have been sent, so only a broken connection can tell the client that the body is incomplete.
            http.HttpContext.Abort();
        }
    }

    private static PublisherResponse Envelope(int status, string result, JObject payload)
    {
        payload.AddFirst(new JProperty("result", result));
        payload.AddFirst(new JProperty("requestId", Guid.NewGuid().ToString()));
        return new PublisherResponse(status, Encoding.UTF8.GetBytes(payload.ToString(Formatting.None)), "application/json");
    }
}

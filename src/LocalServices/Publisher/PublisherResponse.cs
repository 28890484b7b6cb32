using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher;

/// <summary>A response of the publisher platform: the JSON envelope, or raw content.</summary>
internal sealed record PublisherResponse(int Status, byte[] Body, string ContentType)
{
    private static readonly JsonSerializer _serializer = new() { NullValueHandling = NullValueHandling.Ignore };

    public static PublisherResponse Text(string text) => new(200, Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8");

    /// <param name="result">The result of a route's handler.</param>
    public static PublisherResponse Ok(object? result) => result switch
    {
        PublisherResponse response => response,
        null => Envelope(200, "OK", []),
        _ => Envelope(200, "OK", result as JObject ?? JObject.FromObject(result, _serializer)),
    };

    public static PublisherResponse Failure(PublisherException error) => Envelope(error.Status, "Failure", new JObject
    {
        ["error"] = new JObject { ["category"] = error.Category, ["subCategory"] = error.SubCategory, ["details"] = error.Message },
    });

    private static PublisherResponse Envelope(int status, string result, JObject payload)
    {
        payload.AddFirst(new JProperty("result", result));
        payload.AddFirst(new JProperty("requestId", Guid.NewGuid().ToString()));
        return new PublisherResponse(status, Encoding.UTF8.GetBytes(payload.ToString(Formatting.None)), "application/json");
    }
}

/*
 * Converts between objects and UTF-8 JSON, with one serializer for both directions.
 */
using System.Text;
using Newtonsoft.Json;
using Nimbral.Common;

namespace Nimbral.ClientAPI.Serializer;

/// <summary>Serializes bodies as JSON. Not used by the game.</summary>
public sealed class JsonRestSerializer : IRestSerializer
{
    private readonly JsonSerializer _serializer = JsonSerializer.Create();

    public string ContentType => CommonConstants.MimeType.Json;

    public byte[] Serialize<T>(T data)
    {
        // Null becomes an empty body, not the JSON text "null".
        if (data is null) return [];

        using var text = new StringWriter();
        _serializer.Serialize(text, data);
        return Encoding.UTF8.GetBytes(text.ToString());
    }

    public T Deserialize<T>(Stream stream)
    {
        // Disposing the reader also closes the caller's stream, so it cannot be read again
        // afterwards.
        using var reader = new JsonTextReader(new StreamReader(stream, Encoding.UTF8));
        return _serializer.Deserialize<T>(reader)!;
    }
}

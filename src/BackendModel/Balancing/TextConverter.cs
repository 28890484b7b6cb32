/*
 * Gives string-based converters a common read path: it checks that the token is a string, lets the
 * subclass parse it, and rethrows parse failures as JSON errors with their place.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nimbral.Common.Balancing;

/// <summary>Base of read-only JSON converters that parse a value from a string.</summary>
public abstract class TextConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        // Null and numeric tokens fail here too: an unquoted 5 in JSON arrives as a long, not a
        // string.
        if (reader.Value is not string text)
            throw new JsonSerializationException($"{objectType.Name} must be a string, not {JToken.ReadFrom(reader)}");

        try
        {
            return Parse(text, objectType);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            var line = reader as IJsonLineInfo;
            throw new JsonSerializationException(
                $"'{text}': {e.Message}", reader.Path, line?.LineNumber ?? 0, line?.LinePosition ?? 0, e);
        }
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotImplementedException($"{GetType().Name} only reads");

    protected abstract object Parse(string text, Type type);
}

/*
 * Takes over type matching, null handling and error translation, so that a derived converter only
 * writes and reads a plain T. The JSON library calls WriteJson and ReadJson, which pass on to
 * WriteValue and ReadValue.
 */
using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Base of JSON converters for a value type and its nullable form.</summary>
public abstract class ValueJsonConverter<T> : JsonConverter
    where T : struct
{
    /// <summary>
    /// Unwraps a nullable first, so T and T? both match.
    /// </summary>
    public sealed override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(T);

    public sealed override void WriteJson(JsonWriter writer, object? value, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (value is T known) WriteValue(writer, known);
        else writer.WriteNull();
    }

    public sealed override object? ReadJson(
        JsonReader reader, Type objectType, object? existingValue, Newtonsoft.Json.JsonSerializer serializer)
    {
        // Null is accepted only for the nullable form. For T itself it goes on to ReadValue, which
        // has to reject the token.
        if (reader.TokenType == JsonToken.Null && objectType != typeof(T)) return null;
        try
        {
            return ReadValue(reader);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or InvalidCastException)
        {
            // Whoever reads a damaged file expects the JSON library's exceptions.
            throw new JsonSerializationException($"The number at '{reader.Path}' is damaged: {exception.Message}");
        }
    }

    /// <summary>
    /// Must write exactly one complete JSON value.
    /// </summary>
    protected abstract void WriteValue(JsonWriter writer, T value);

    /// <summary>
    /// Starts on the value's first token and must end on its last.
    /// </summary>
    protected abstract T ReadValue(JsonReader reader);
}

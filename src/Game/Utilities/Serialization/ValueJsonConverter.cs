using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Base of JSON converters for a value type and its nullable form.</summary>
public abstract class ValueJsonConverter<T> : JsonConverter
    where T : struct
{
    public sealed override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(T);

    public sealed override void WriteJson(JsonWriter writer, object? value, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (value is T known) WriteValue(writer, known);
        else writer.WriteNull();
    }

    public sealed override object? ReadJson(
        JsonReader reader, Type objectType, object? existingValue, Newtonsoft.Json.JsonSerializer serializer) =>
        reader.TokenType == JsonToken.Null && objectType != typeof(T) ? null : ReadValue(reader);

    protected abstract void WriteValue(JsonWriter writer, T value);

    protected abstract T ReadValue(JsonReader reader);
}

using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Base of the converters for one kind of value, which may also be missing where a record allows it.</summary>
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

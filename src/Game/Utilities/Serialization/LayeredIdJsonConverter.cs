using System.Globalization;
using Korvex.Vantor.Core.PlacementSources.Data;
using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Ids as objects of "Index" and "PlacementSource". Without it the JSON library would take the ids' text converter and
/// write a text where stored maps hold an object.
/// </summary>
public sealed class LayeredIdJsonConverter<T> : JsonConverter
    where T : struct, ILayeredId<T>
{
    public override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(T);

    public override void WriteJson(JsonWriter writer, object? value, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (value is not T id)
        {
            writer.WriteNull();
            return;
        }

        writer.WriteStartObject();
        writer.WritePropertyName(nameof(ILayeredId<T>.Index));
        writer.WriteValue(id.Index);
        writer.WritePropertyName(nameof(ILayeredId<T>.PlacementSource));
        writer.WriteValue((int)id.PlacementSource);
        writer.WriteEndObject();
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return objectType == typeof(T) ? throw Fault(reader) : null;
        if (reader.TokenType != JsonToken.StartObject) throw Fault(reader);

        var index = 0;
        var source = PlacementSource.MapSpace;
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            var name = (string)reader.Value!;
            reader.Read();
            if (name.Equals(nameof(ILayeredId<T>.Index), StringComparison.OrdinalIgnoreCase)) index = Number(reader);
            else if (name.Equals(nameof(ILayeredId<T>.PlacementSource), StringComparison.OrdinalIgnoreCase)) source = (PlacementSource)Number(reader);
            else reader.Skip();
        }

        return T.Create(index, source);
    }

    private static int Number(JsonReader reader) =>
        reader.TokenType == JsonToken.Integer ? Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture) : throw Fault(reader);

    private static JsonSerializationException Fault(JsonReader reader) =>
        new($"A {typeof(T).Name} cannot be read from {reader.TokenType} at '{reader.Path}'.");
}

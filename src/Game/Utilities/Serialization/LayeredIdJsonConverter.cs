/*
 * Writes and reads a layered id as a JSON object with two numeric properties. The base class
 * handles null and calls WriteValue or ReadValue, and ReadValue rebuilds the id through the static
 * T.Create, so one converter serves each id type.
 */
using System.Globalization;
using Korvex.Vantor.Core.PlacementSources.Data;
using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Serializes ids as objects with "Index" and "PlacementSource". Otherwise the JSON library would use the ids' type
/// converter and write a string where stored maps have an object.
/// </summary>
public sealed class LayeredIdJsonConverter<T> : ValueJsonConverter<T>
    where T : struct, ILayeredId<T>
{
    protected override void WriteValue(JsonWriter writer, T value)
    {
        writer.WriteStartObject();
        writer.WritePropertyName(nameof(ILayeredId<T>.Index));
        writer.WriteValue(value.Index);
        writer.WritePropertyName(nameof(ILayeredId<T>.PlacementSource));
        // Stored as the enum's number, so renumbering PlacementSource would change the meaning of
        // saved ids.
        writer.WriteValue((int)value.PlacementSource);
        writer.WriteEndObject();
    }

    protected override T ReadValue(JsonReader reader)
    {
        if (reader.TokenType != JsonToken.StartObject) throw ReadError(reader);

        var index = 0;
        // A missing PlacementSource leaves the id in the map layer, and a missing Index gives 0.
        var source = PlacementSource.MapSpace;
        // Stops at the closing brace and leaves the reader on it, as the JSON library expects of a
        // converter.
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

    /// <summary>
    /// Rejects fractions, strings and null. An integer beyond the int range throws
    /// OverflowException, which the base class turns into a JSON exception.
    /// </summary>
    private static int Number(JsonReader reader) =>
        reader.TokenType == JsonToken.Integer ? Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture) : throw ReadError(reader);

    private static JsonSerializationException ReadError(JsonReader reader) =>
        new($"A {typeof(T).Name} cannot be read from {reader.TokenType} at '{reader.Path}'.");
}

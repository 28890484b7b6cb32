/*
 * Writes a vector with nested derived properties and reads back only its components. The static
 * Write, Read and Number let other converters embed vectors in their own objects. Writing recurses
 * into the normalized vector, with a stack buffer of the vectors already open to decide when to
 * stop.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Vectors as "x", "y" and "z", followed by derived properties that other readers of the stored maps expect. Only the three
/// components are read.
/// </summary>
public sealed class VectorJsonConverter : ValueJsonConverter<Vector3>
{
    // Normalizing converges after a step or two.
    private const int MaxDepth = 8;

    public static void Write(JsonWriter writer, Vector3 vector)
    {
        Span<Vector3> path = stackalloc Vector3[MaxDepth];
        Write(writer, vector, path, 0);
    }

    /// <summary>
    /// Expects the reader on the opening brace and leaves it on the closing one. Absent components
    /// stay 0, and Skip passes over nested objects such as "normalized" as a whole.
    /// </summary>
    public static Vector3 Read(JsonReader reader)
    {
        if (reader.TokenType != JsonToken.StartObject)
            throw new JsonSerializationException($"A vector cannot be read from {reader.TokenType} at '{reader.Path}'.");
        var vector = Vector3.Zero;
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            var name = (string)reader.Value!;
            reader.Read();
            if (name == "x") vector.X = Number(reader);
            else if (name == "y") vector.Y = Number(reader);
            else if (name == "z") vector.Z = Number(reader);
            else reader.Skip();
        }

        return vector;
    }

    /// <summary>
    /// The JSON library delivers fractions as double and whole numbers as long. Other values are
    /// converted with the invariant culture, so the string "1.5" reads the same on each system.
    /// </summary>
    public static float Number(JsonReader reader) => reader.Value switch
    {
        double number => (float)number,
        long number => number,
        _ => Convert.ToSingle(reader.Value, CultureInfo.InvariantCulture),
    };

    protected override void WriteValue(JsonWriter writer, Vector3 value) => Write(writer, value);

    protected override Vector3 ReadValue(JsonReader reader) => Read(reader);

    private static void Write(JsonWriter writer, Vector3 vector, Span<Vector3> path, int depth)
    {
        // Stored before the check below, so a vector that is already normalized finds itself in
        // the path and gets no nested copy.
        path[depth++] = vector;
        writer.WriteStartObject();
        writer.WritePropertyName("x");
        writer.WriteValue(vector.X);
        writer.WritePropertyName("y");
        writer.WriteValue(vector.Y);
        writer.WritePropertyName("z");
        writer.WriteValue(vector.Z);
        var normalized = Vectors.Normalize(vector);
        // For (0, 2, 0) the nested object is (0, 1, 0), whose own normalized form is already in
        // the path, so nesting ends there. The depth limit keeps the buffer from overflowing if
        // rounding never settles.
        if (depth < MaxDepth && !path[..depth].Contains(normalized))
        {
            writer.WritePropertyName("normalized");
            Write(writer, normalized, path, depth);
        }

        writer.WritePropertyName("magnitude");
        writer.WriteValue(vector.Length());
        writer.WritePropertyName("sqrMagnitude");
        writer.WriteValue(vector.LengthSquared());
        writer.WriteEndObject();
    }
}

using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Rotations as "x", "y", "z" and "w", followed by their Euler angles in degrees. When reading, the angles take precedence
/// if present.
/// </summary>
public sealed class RotationJsonConverter : ValueJsonConverter<Quaternion>
{
    private const string Angles = "eulerAngles";

    protected override void WriteValue(JsonWriter writer, Quaternion value)
    {
        writer.WriteStartObject();
        writer.WritePropertyName("x");
        writer.WriteValue(value.X);
        writer.WritePropertyName("y");
        writer.WriteValue(value.Y);
        writer.WritePropertyName("z");
        writer.WriteValue(value.Z);
        writer.WritePropertyName("w");
        writer.WriteValue(value.W);
        writer.WritePropertyName(Angles);
        VectorJsonConverter.Write(writer, Rotations.ToEuler(value));
        writer.WriteEndObject();
    }

    protected override Quaternion ReadValue(JsonReader reader)
    {
        if (reader.TokenType != JsonToken.StartObject)
            throw new JsonSerializationException($"A rotation cannot be read from {reader.TokenType} at '{reader.Path}'.");
        var rotation = default(Quaternion);
        Vector3? angles = null;
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            var name = (string)reader.Value!;
            reader.Read();
            if (name == "x") rotation.X = VectorJsonConverter.Number(reader);
            else if (name == "y") rotation.Y = VectorJsonConverter.Number(reader);
            else if (name == "z") rotation.Z = VectorJsonConverter.Number(reader);
            else if (name == "w") rotation.W = VectorJsonConverter.Number(reader);
            else if (name == Angles) angles = VectorJsonConverter.Read(reader);
            else reader.Skip();
        }

        if (angles is not { } known) return rotation;

        // Angles that were derived from these components add nothing, and converting back would change them a little at every load.
        var isSameRotation = MathF.Abs(rotation.LengthSquared() - 1f) < 0.001f && Rotations.ToEuler(rotation) == known;
        return isSameRotation ? rotation : Rotations.Euler(known);
    }
}

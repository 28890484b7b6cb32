using System.Numerics;
using Korvex.Engine;
using Newtonsoft.Json;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Rotations as "x", "y", "z" and "w", followed by their angles in degrees. Where a text has the angles, they decide.</summary>
public sealed class RotationJsonConverter : JsonConverter
{
    private const string Angles = "eulerAngles";

    public static void Write(JsonWriter writer, Quaternion rotation)
    {
        writer.WriteStartObject();
        writer.WritePropertyName("x");
        writer.WriteValue(rotation.X);
        writer.WritePropertyName("y");
        writer.WriteValue(rotation.Y);
        writer.WritePropertyName("z");
        writer.WriteValue(rotation.Z);
        writer.WritePropertyName("w");
        writer.WriteValue(rotation.W);
        writer.WritePropertyName(Angles);
        VectorJsonConverter.Write(writer, Rotations.ToEuler(rotation));
        writer.WriteEndObject();
    }

    public static Quaternion Read(JsonReader reader)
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

        return angles is { } known ? Rotations.Euler(known) : rotation;
    }

    public override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(Quaternion);

    public override void WriteJson(JsonWriter writer, object? value, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (value is Quaternion rotation) Write(writer, rotation);
        else writer.WriteNull();
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, Newtonsoft.Json.JsonSerializer serializer) =>
        reader.TokenType == JsonToken.Null && objectType != typeof(Quaternion) ? null : Read(reader);
}

using Nimbral.Common.Protobuf;

namespace Nimbral.Common.Serialization;

/// <summary>Serializes and deserializes messages with the shared model.</summary>
public static class ProtobufSerializer
{
    /// <summary>Returns an empty array for null.</summary>
    public static byte[] Serialize(object? record)
    {
        if (record is null) return [];

        DeclaredEnumerations.Check(record);
        using var buffer = new MemoryStream();
        FormatterUtil.ModelValue.Serialize(buffer, record);
        return buffer.ToArray();
    }

    public static T Deserialize<T>(byte[] bytes) => Deserialize<T>(new MemoryStream(bytes, writable: false));

    /// <summary>Reads the whole stream; an empty stream yields a default-constructed instance.</summary>
    public static T Deserialize<T>(Stream stream)
    {
        var record = FormatterUtil.ModelValue.Deserialize(stream, value: null, typeof(T));
        DeclaredEnumerations.Check(record);
        return (T)record;
    }
}

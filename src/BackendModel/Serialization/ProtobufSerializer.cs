using Nimbral.Common.Protobuf;

namespace Nimbral.Common.Serialization;

/// <summary>Writes and reads records with the shared model.</summary>
public static class ProtobufSerializer
{
    /// <summary>The record's bytes; none for no record.</summary>
    public static byte[] Serialize(object? record)
    {
        if (record is null) return [];

        DeclaredEnumerations.Check(record);
        using var buffer = new MemoryStream();
        FormatterUtil.ModelValue.Serialize(buffer, record);
        return buffer.ToArray();
    }

    public static T Deserialize<T>(byte[] bytes) => Deserialize<T>(new MemoryStream(bytes, writable: false));

    /// <summary>Reads the whole stream; an empty one gives a record as its constructor leaves it.</summary>
    public static T Deserialize<T>(Stream stream)
    {
        var record = FormatterUtil.ModelValue.Deserialize(stream, value: null, typeof(T));
        DeclaredEnumerations.Check(record);
        return (T)record;
    }
}

/*
 * Converts objects to and from Protocol Buffers bytes with the default runtime model. The text
 * methods wrap the byte methods, so both forms carry the same payload.
 */
using ProtoBuf.Meta;

namespace Korvex.Library.Serializer.Protobuf;

/// <summary>Protocol Buffers using each type's declared field numbers; the text form is Base64.</summary>
public sealed class ProtobufSerializer : ISerializer
{
    /// <summary>
    /// This is the library's shared default instance, so configuring it elsewhere affects this
    /// serializer too.
    /// </summary>
    private static readonly RuntimeTypeModel _model = RuntimeTypeModel.Default;

    public string GetSerializerUniqueName() => "protobuf";

    public string Serialize<T>(T obj) => Convert.ToBase64String(SerializeToBytes(obj));

    /// <summary>
    /// Null or empty text skips decoding and gives default, which is null for a class.
    /// </summary>
    public T? Deserialize<T>(string str) =>
        string.IsNullOrEmpty(str) ? default : Deserialize<T>(Convert.FromBase64String(str));

    public byte[] SerializeToBytes<T>(T obj)
    {
        using var buffer = new MemoryStream();
        _model.Serialize(buffer, obj);
        return buffer.ToArray();
    }

    public T? Deserialize<T>(byte[] bytes) => _model.Deserialize<T>(bytes.AsSpan());

    public object? Deserialize(Stream stream, Type returnType) => _model.Deserialize(stream, null, returnType);
}

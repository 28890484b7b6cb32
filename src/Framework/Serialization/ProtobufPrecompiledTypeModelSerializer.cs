/*
 * Reads and writes Protocol Buffers bytes through the type model passed to the constructor, so
 * that model decides which types work. Reading from bytes wraps them in a stream and joins the
 * stream overload; the string methods throw.
 */
using ProtoBuf.Meta;

namespace Korvex.Library.Serializer.Protobuf;

/// <summary>Protocol Buffers with a precompiled model for a fixed set of types. Does not support text. Not used by the game.</summary>
public sealed class ProtobufPrecompiledTypeModelSerializer : ISerializer
{
    private readonly TypeModel _precompiledModelHelper;

    public ProtobufPrecompiledTypeModelSerializer(TypeModel precompiledModelHelper) =>
        _precompiledModelHelper = precompiledModelHelper;

    public string GetSerializerUniqueName() => "protobuf";

    public string Serialize<T>(T obj) => throw new NotImplementedException();

    public T Deserialize<T>(string str) => throw new NotImplementedException();

    public byte[] SerializeToBytes<T>(T obj)
    {
        using var buffer = new MemoryStream();
        _precompiledModelHelper.Serialize(buffer, obj);
        return buffer.ToArray();
    }

    public T? Deserialize<T>(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes);
        // The model returns an untyped object, so null or a value of another type becomes default;
        // for int, a null result gives 0.
        return Deserialize(stream, typeof(T)) is T result ? result : default;
    }

    /// <summary>
    /// The null argument means that there is no existing object to merge the data into.
    /// </summary>
    public object? Deserialize(Stream stream, Type returnType) =>
        _precompiledModelHelper.Deserialize(stream, null, returnType);
}

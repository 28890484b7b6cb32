namespace Korvex.Library.Serializer;

/// <summary>A format in which objects are stored or sent, such as JSON or Protocol Buffers.</summary>
public interface ISerializer
{
    string GetSerializerUniqueName();

    string Serialize<T>(T obj);

    T? Deserialize<T>(string str);

    byte[] SerializeToBytes<T>(T obj);

    T? Deserialize<T>(byte[] bytes);

    object? Deserialize(Stream stream, Type returnType);
}

namespace Korvex.Library.Serializer;

/// <summary>Serializes objects to and from text or bytes.</summary>
public interface ISerializer
{
    string GetSerializerUniqueName();

    string Serialize<T>(T obj);

    T? Deserialize<T>(string str);

    byte[] SerializeToBytes<T>(T obj);

    T? Deserialize<T>(byte[] bytes);

    object? Deserialize(Stream stream, Type returnType);
}

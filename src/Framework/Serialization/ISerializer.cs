namespace Korvex.Library.Serializer;

/// <summary>Turns objects into text or bytes and back, whatever the format.</summary>
public interface ISerializer
{
    string GetSerializerUniqueName();

    string Serialize<T>(T obj);

    T? Deserialize<T>(string str);

    byte[] SerializeToBytes<T>(T obj);

    T? Deserialize<T>(byte[] bytes);

    object? Deserialize(Stream stream, Type returnType);
}

namespace Nimbral.ClientAPI.Serializer;

/// <summary>Serializes request bodies and deserializes responses.</summary>
public interface IRestSerializer
{
    string ContentType { get; }

    byte[] Serialize<T>(T data);

    T Deserialize<T>(Stream stream);
}

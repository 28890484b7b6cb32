namespace Nimbral.ClientAPI.Serializer;

/// <summary>Turns records into request bodies and answers back into records.</summary>
public interface IRestSerializer
{
    string ContentType { get; }

    byte[] Serialize<T>(T data);

    T Deserialize<T>(Stream stream);
}

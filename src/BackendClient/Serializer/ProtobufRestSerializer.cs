using System.Reflection;
using Nimbral.Common;
using Nimbral.Common.Protobuf;
using Nimbral.Common.Serialization;

namespace Nimbral.ClientAPI.Serializer;

/// <summary>Serializes bodies as Protocol Buffers, the backend's wire format.</summary>
public sealed class ProtobufRestSerializer : IRestSerializer
{
    /// <param name="contractLibraries">Additional assemblies with contract types.</param>
    public ProtobufRestSerializer(params Assembly[] contractLibraries)
    {
        foreach (var library in contractLibraries)
            FormatterUtil.RegisterAssembly(library);

        // Build the model now, so that an invalid contract fails at start-up instead of on the first request.
        _ = FormatterUtil.ModelValue;
    }

    public string ContentType => CommonConstants.MimeType.Protobuf;

    public byte[] Serialize<T>(T data) => ProtobufSerializer.Serialize(data);

    public T Deserialize<T>(Stream stream) => ProtobufSerializer.Deserialize<T>(stream);
}

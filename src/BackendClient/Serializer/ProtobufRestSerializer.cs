using System.Reflection;
using Nimbral.Common;
using Nimbral.Common.Protobuf;
using Nimbral.Common.Serialization;

namespace Nimbral.ClientAPI.Serializer;

/// <summary>The form in which the backend reads and writes bodies.</summary>
public sealed class ProtobufRestSerializer : IRestSerializer
{
    /// <param name="contractLibraries">Libraries with records besides the platform's own.</param>
    public ProtobufRestSerializer(params Assembly[] contractLibraries)
    {
        foreach (var library in contractLibraries)
            FormatterUtil.RegisterAssembly(library);

        // Built here, a faulty record stops the start-up instead of the first exchange.
        _ = FormatterUtil.ModelValue;
    }

    public string ContentType => CommonConstants.MimeType.Protobuf;

    public byte[] Serialize<T>(T data) => ProtobufSerializer.Serialize(data);

    public T Deserialize<T>(Stream stream) => ProtobufSerializer.Deserialize<T>(stream);
}

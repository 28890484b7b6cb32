using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>A resource with a configuration asset on the client's side.</summary>
[ProtoContract]
[ProtobufSubtype(1)]
public class ConfigResource : AbstractResource
{
    [ProtoMember(1)] public AssetResource? ConfigId { get; set; }
}

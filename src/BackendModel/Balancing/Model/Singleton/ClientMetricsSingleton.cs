using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton;

/// <summary>Switches the client's metrics on or off.</summary>
[ProtoContract]
[ProtobufSubtype(4)]
public sealed class ClientMetricsSingleton : AbstractSingleton
{
    [ProtoMember(1)] public bool IsEnabled { get; set; }
}

using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Road;

/// <summary>A road type that the build menu offers, with the asset that describes its looks.</summary>
[ProtoContract]
[ProtobufSubtype(1003)]
public sealed class RoadResource : AbstractResource
{
    [ProtoMember(1)] public string? LocaId { get; set; }
    [ProtoMember(2)] public AssetResource? ConfigFile { get; set; }
}

using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Brush;

/// <summary>A brush that paints nature props or structures.</summary>
[ProtoContract]
[ProtobufSubtype(1004)]
public sealed class BrushResource : AbstractResource
{
    [ProtoMember(1)] public string? LocaId { get; set; }
    [ProtoMember(2)] public AssetResource? ConfigFile { get; set; }
}

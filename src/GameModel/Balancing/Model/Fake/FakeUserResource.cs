using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Fake;

/// <summary>A fake player, used when there are too few real ones. Its resource name is the display name.</summary>
[ProtoContract]
[ProtobufSubtype(1007)]
public sealed class FakeUserResource : AbstractResource
{
    [ProtoMember(2)] public string? Picture { get; set; }
    [ProtoMember(3)] public int Level { get; set; }
    [ProtoMember(4)] public int Rating { get; set; }
}

using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Fake;

/// <summary>A player who is not real and stands in where real ones are missing. Its name is shown.</summary>
[ProtoContract]
[ProtobufSubtype(1007)]
public sealed class FakeUserResource : AbstractResource
{
    [ProtoMember(2)] public string? Picture { get; set; }
    [ProtoMember(3)] public int Level { get; set; }
    [ProtoMember(4)] public int Rating { get; set; }
}

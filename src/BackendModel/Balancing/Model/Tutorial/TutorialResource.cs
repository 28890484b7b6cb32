using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Tutorial;

/// <summary>A tutorial made of modules, with rewards for the whole.</summary>
[ProtoContract]
[ProtobufSubtype(2)]
public sealed class TutorialResource : ConfigResource
{
    [ProtoMember(1)] public List<ResourceQuantity>? Rewards { get; set; }
    [ProtoMember(2)] public List<TutorialModule>? Modules { get; set; }
    [ProtoMember(3)] public TutorialCompletionType CompletionType { get; set; }
}

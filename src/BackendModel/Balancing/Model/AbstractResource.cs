using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>Root of all balancing data: content and tuning values that the backend serves.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public abstract class AbstractResource : IAbstractResource
{
    [ProtoMember(1)] public ResourceId Id { get; set; }

    /// <summary>The authoring name; players see it only where no translation exists.</summary>
    [ProtoMember(2)] public string? Name { get; set; }

    [ProtoMember(3)] public bool HideFromClient { get; set; }
}

using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Tag;

namespace Vantor.Common.Balancing.Model.Structure;

/// <summary>A structure that the player buys in packs of five and places.</summary>
[ProtoContract]
[ProtobufSubtype(1000)]
public sealed class StructureResource : ItemResource, IValidatableObject
{
    [ProtoMember(1)] public AssetResource? StructureConfig { get; set; }

    /// <summary>The price of one pack of five.</summary>
    [ProtoMember(2)] public ResourceQuantity? Cost { get; set; }

    [ProtoMember(3)] public string? NameLocaId { get; set; }
    [ProtoMember(4)] public int PlacementExperience { get; set; }
    [ProtoMember(5)] public List<TagAssignment>? TagAssignments { get; set; }

    /// <summary>Only a brush's pieces have no price. The build menu leaves out every structure without one.</summary>
    public IEnumerable<ValidationResult> Validate(ValidationContext validationContext)
    {
        if (Cost is null && Category != BalancingCategory.BRUSH)
            yield return new ValidationResult($"{Name} has no Cost, so the build menu does not list it.");
    }
}

using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Vantor.Common.Balancing.Model.Tutorial;

/// <summary>What the tutorial's practice challenge offers for building.</summary>
[ProtoContract]
[ProtobufSubtype(1004)]
public sealed class TutorialSingleton : AbstractSingleton
{
    [ProtoMember(1)] public List<ResourceRef<StructureResource>>? AvailableStructures { get; set; }
    [ProtoMember(2)] public List<ResourceRef<BrushResource>>? AvailableBrushes { get; set; }
    [ProtoMember(3)] public List<ResourceRef<RoadResource>>? AvailableRoads { get; set; }
}

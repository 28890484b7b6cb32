using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>The levels of an item, each with its requirements, costs and rewards.</summary>
[ProtoContract]
[ProtobufSubtype(3)]
public sealed class ProgressionTableResource : AbstractResource, IProgressionTable<ProgressionEntry>, IProgressionTable
{
    [ProtoMember(1), Required] public List<ProgressionEntry>? ProgressionTable { get; set; }
    [ProtoMember(2), Required] public int StartLevel { get; set; }
}

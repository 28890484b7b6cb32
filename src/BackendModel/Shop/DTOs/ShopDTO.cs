/*
 * Carries one shop and its sections as a protobuf message; the member numbers identify the fields
 * on the wire, so renumbering them breaks existing readers.
 */
using ProtoBuf;

namespace Nimbral.Common.Shop.DTOs;

/// <summary>A shop of the catalogue, with its sections.</summary>
[ProtoContract]
public sealed class ShopDTO
{
    [ProtoMember(1)] public int ShopId { get; set; }
    [ProtoMember(2)] public string? LocaId { get; set; }
    [ProtoMember(3)] public ISchedule? Schedule { get; set; }
    [ProtoMember(4)] public int Order { get; set; }
    [ProtoMember(5)] public byte[]? Metadata { get; set; }
    [ProtoMember(6)] public List<ShopSectionDTO>? Sections { get; set; }
}

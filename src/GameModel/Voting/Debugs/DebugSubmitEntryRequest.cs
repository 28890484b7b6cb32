using Nimbral.Common.Balancing.Model.Item;
using ProtoBuf;

namespace Vantor.Common.Voting.Debugs;

/// <summary>Submits a design on behalf of another player. Not used by the game.</summary>
[ProtoContract]
public sealed class DebugSubmitEntryRequest
{
    [ProtoMember(1)] public byte[]? Screenshot { get; set; }
    [ProtoMember(2)] public byte[]? ClientData { get; set; }
    [ProtoMember(3)] public string? UserId { get; set; }
    [ProtoMember(4)] public string? UserName { get; set; }
    [ProtoMember(5)] public List<ResourceQuantity>? UsedStructures { get; set; }
    [ProtoMember(6)] public int UserRating { get; set; }
    [ProtoMember(7)] public int UserLevel { get; set; }
}

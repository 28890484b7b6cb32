using System.ComponentModel.DataAnnotations;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>Key of a client asset: a configuration, a map, a challenge setup.</summary>
[ProtoContract]
public sealed class AssetResource
{
    [ProtoMember(1), Required] public string AssetId { get; set; } = null!;
}

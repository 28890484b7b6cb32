using System.ComponentModel.DataAnnotations;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>References a client-side asset, such as a config or a map, by its key.</summary>
[ProtoContract]
public sealed class AssetResource
{
    [ProtoMember(1), Required] public string AssetId { get; set; } = null!;
}

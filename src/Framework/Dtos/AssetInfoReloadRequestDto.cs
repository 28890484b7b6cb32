using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>Request to reload the service's file list. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetInfoReloadRequestDto
{
    [ProtoMember(1)]
    public string? StoreVersion { get; set; }

    /// <summary>Supplied by the sender and never written to a log.</summary>
    [ProtoMember(2)]
    public string? SecretRequestKey { get; set; }
}

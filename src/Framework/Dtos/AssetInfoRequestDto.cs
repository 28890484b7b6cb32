using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>Asks which files belong to a version of the program. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetInfoRequestDto
{
    [ProtoMember(1)]
    public string? StoreVersion { get; set; }
}

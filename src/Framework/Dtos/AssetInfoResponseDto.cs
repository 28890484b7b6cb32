using Korvex.Library.Dtos.Assets.Models;
using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>The files of a version, by name. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetInfoResponseDto
{
    [ProtoMember(1)]
    public Dictionary<string, AssetInfoData> AssetFilesMap { get; set; } = [];

    [ProtoMember(2)]
    public long AccumulatedSize { get; set; }
}

using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>Confirms that the file list was reloaded. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetInfoReloadResponseDto;

using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>Confirms that the file list was reloaded.</summary>
[ProtoContract]
public sealed class AssetInfoReloadResponseDto;

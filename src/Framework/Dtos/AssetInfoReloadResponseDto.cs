using ProtoBuf;

namespace Korvex.Library.Dtos.Assets;

/// <summary>The file list is read again.</summary>
[ProtoContract]
public sealed class AssetInfoReloadResponseDto;

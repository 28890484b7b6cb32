/*
 * Describes a downloadable file as a Protocol Buffers message; AssetInfoResponseDto carries these
 * in a map.
 */
using ProtoBuf;

namespace Korvex.Library.Dtos.Assets.Models;

/// <summary>One file that a service offers for download. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetInfoData
{
    /// <summary>
    /// The numbers identify the fields in the serialized data: a property can be renamed, but a
    /// changed number no longer matches existing messages.
    /// </summary>
    [ProtoMember(10)]
    public string? VersionizedFileName { get; set; }

    [ProtoMember(20)]
    public int VersionNumber { get; set; }

    [ProtoMember(30)]
    public AssetInfoType AssetInfoType { get; set; }

    [ProtoMember(40)]
    public long Size { get; set; }

    [ProtoMember(50)]
    public string? Path { get; set; }

    [ProtoMember(60)]
    public uint CRC32 { get; set; }

    public override string ToString() =>
        FormattableString.Invariant($"{VersionizedFileName}, Version: {VersionNumber}, Size: {Size}");
}

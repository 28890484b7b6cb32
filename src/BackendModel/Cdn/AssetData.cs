using ProtoBuf;

namespace Nimbral.Common.Cdn;

/// <summary>A downloadable file of one client version. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetData
{
    [ProtoMember(1)] public string? ClientVersion { get; set; }
    [ProtoMember(2)] public string? AssetName { get; set; }
    [ProtoMember(3)] public string? Hash { get; set; }
    [ProtoMember(4)] public string? Url { get; set; }

    /// <summary>Set when the entry reuses the file of another client version.</summary>
    [ProtoMember(5)] public string? ReferenceClientVersion { get; set; }

    /// <summary>Time of the last change, in a unit that the backend chooses.</summary>
    [ProtoMember(6)] public long LastUpdate { get; set; }
}

/// <summary>Selects the assets of one client version. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetGetRequest
{
    [ProtoMember(1)] public string? ClientVersion { get; set; }
}

/// <summary>The assets of one client version. Not used by the game.</summary>
[ProtoContract]
public sealed class AssetGetResponse
{
    /// <summary>Null when there are none.</summary>
    [ProtoMember(1)] public List<AssetData>? Assets { get; set; }
}

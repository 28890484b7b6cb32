namespace Nimbral.Common.Cdn;

/// <summary>Identifies one asset in a backend administration request. The client sends none of these. Not used by the game.</summary>
public interface IAssetRequest
{
    string? ClientVersion { get; set; }
    string? AssetName { get; set; }
    string? Hash { get; set; }
}

/// <summary>Stores an asset with its content. Not used by the game.</summary>
public sealed class AssetSaveByDataRequest : IAssetRequest
{
    public string? ClientVersion { get; set; }
    public string? AssetName { get; set; }
    public string? Hash { get; set; }
    public byte[]? Data { get; set; }
}

/// <summary>Deletes an asset. Not used by the game.</summary>
public sealed class AssetDeleteRequest : IAssetRequest
{
    public string? ClientVersion { get; set; }
    public string? AssetName { get; set; }
    public string? Hash { get; set; }
}

/// <summary>Stores an asset that reuses the file of another client version. Not used by the game.</summary>
public sealed class AssetSaveByReferenceRequest
{
    public string? ClientVersion { get; set; }
    public string? AssetName { get; set; }
    public string? ReferenceClientVersion { get; set; }
}

/// <summary>The asset as stored. Not used by the game.</summary>
public sealed class AssetSaveResponse
{
    public AssetData? Asset { get; set; }
}

using Nimbral.Common.Cdn;

namespace Nimbral.ClientAPI.Cdn;

/// <summary>Lists the downloadable assets of a client version. Not used by the game.</summary>
public interface ICdnApiAsync
{
    Task<AssetGetResponse> GetAssets(string clientVersion);
}

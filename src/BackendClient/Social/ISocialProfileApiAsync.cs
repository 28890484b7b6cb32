using Nimbral.Common.Social;
using Nimbral.Common.Social.Requests;
using Nimbral.Common.Social.Responses;

namespace Nimbral.ClientAPI.Social;

/// <summary>Links users to their accounts on social networks. Not used by the game.</summary>
public interface ISocialProfileApiAsync
{
    Task<SocialProfileListResponse> GetProfiles();

    Task<FindUserResponse> FindUser(SocialNetworkType socialNetworkType, FindUserRequest request);

    /// <summary>Links the network account to the logged-in user.</summary>
    Task<AuthorizeResponse> Authorize(SocialNetworkType socialNetworkType, AuthorizeRequest request);
}

/*
 * Lists, finds and links social network accounts. Where a network is involved, its type goes into
 * the route and the remaining details into the body.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Social;
using Nimbral.Common.Social.Requests;
using Nimbral.Common.Social.Responses;

namespace Nimbral.ClientAPI.Social;

/// <inheritdoc cref="ISocialProfileApiAsync"/>
public sealed class SocialProfileApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), ISocialProfileApiAsync
{
    public async Task<SocialProfileListResponse> GetProfiles() =>
        await RestService.Send<SocialProfileListResponse>(HttpMethod.Get, Routes.Social.GetProfiles);

    /// <summary>
    /// A search, yet sent as a POST, because its criteria are in the request body.
    /// </summary>
    public async Task<FindUserResponse> FindUser(SocialNetworkType socialNetworkType, FindUserRequest request) =>
        await RestService.Send<FindUserResponse>(HttpMethod.Post, Routes.Social.BuildFindUser(socialNetworkType), request);

    /// <summary>
    /// A PUT, unlike FindUser, though both choose the network through the route.
    /// </summary>
    public async Task<AuthorizeResponse> Authorize(SocialNetworkType socialNetworkType, AuthorizeRequest request) =>
        await RestService.Send<AuthorizeResponse>(HttpMethod.Put, Routes.Social.BuildAuthorize(socialNetworkType), request);
}

/*
 * Turns each user operation into one awaited HTTP request through the REST service passed to the
 * constructor, with its path taken from the shared route definitions. The two login calls also
 * register the returned session in the service's options, state that outlives the call. The other
 * calls just return the user that the backend sends. Exceptions from a request pass through to the
 * caller.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;

namespace Nimbral.ClientAPI.User;

/// <inheritdoc/>
public sealed class UserApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IUserApiAsync
{
    public async Task<UserDto> CreateUser(CreateUserRequest request) =>
        await RestService.Send<UserDto>(HttpMethod.Post, Routes.User.Create, request);

    public async Task<SessionInfoDto> Authenticate(LoginRequest request)
    {
        var session = await RestService.Send<SessionInfoDto>(HttpMethod.Post, Routes.Authentication.Authenticate, request);
        // Reached only when the request succeeded: if Send throws, nothing is registered and the
        // options keep their earlier state.
        RestService.RestOptions.RegisterSessionInfo(session);
        return session;
    }

    public async Task<SessionInfoDto> AuthenticateWithoutValidation(LoginRequest request)
    {
        var session = await RestService.Send<SessionInfoDto>(
            HttpMethod.Post, Routes.Authentication.AuthenticateWithoutValidation, request);
        RestService.RestOptions.RegisterSessionInfo(session);
        return session;
    }

    public async Task<UserDto> ChangeName(UserId userId, string name) =>
        await RestService.Send<UserDto>(HttpMethod.Put, Routes.User.BuildUpdateName(userId, name));

    public async Task<UserDto> FindUser(UserId userId) =>
        await RestService.Send<UserDto>(HttpMethod.Get, Routes.User.BuildRead(userId));

    public async Task<UserDto> Ban(UserId userId, DateTime bannedUntil) =>
        await RestService.Send<UserDto>(HttpMethod.Put, Routes.User.BuildBan(userId, bannedUntil));

    public async Task<UserDto> UnBan(UserId userId) =>
        await RestService.Send<UserDto>(HttpMethod.Put, Routes.User.BuildUnBan(userId));
}

/*
 * Sends user requests over the callback transport and keeps the shared session headers in step
 * with logins.
 */
using Nimbral.Common;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;

namespace Nimbral.ClientAPI.User;

/// <inheritdoc/>
public sealed class UserAPI(IRestService restService) : IUserAPI
{
    public void CreateUser(CreateUserRequest request, Action<UserDto>? onResponse, Action<Error>? onError)
    {
        // Drops the old session headers first, so the new account is not requested under the
        // previous user. Creating an account does not log it in.
        restService.RestOptions?.ClearAuthentication();
        restService.Send(HttpMethod.Post, Routes.User.Create, request, onResponse, onError);
    }

    public void Authenticate(LoginRequest request, Action<SessionInfoDto>? onResponse, Action<Error>? onError)
    {
        // Cleared before the attempt, so a failed login leaves no session behind.
        restService.RestOptions?.ClearAuthentication();
        restService.Send<SessionInfoDto>(HttpMethod.Post, Routes.Authentication.Authenticate, request, Enter, onError);

        void Enter(SessionInfoDto session)
        {
            // Registered before the callback runs, so requests made inside onResponse already
            // carry the new session.
            restService.RestOptions?.RegisterSessionInfo(session);
            onResponse?.Invoke(session);
        }
    }

    public void ChangeName(string userId, string name, Action<UserDto>? onResponse, Action<Error>? onError)
    {
        // The new name is part of the route, so the PUT has no body.
        var route = Routes.User.BuildUpdateName(UserId.Of(userId), name);
        restService.Send(HttpMethod.Put, route, data: null, onResponse, onError);
    }

    public void FindUser(string userId, Action<UserDto>? onResponse, Action<Error>? onError) =>
        restService.Send(HttpMethod.Get, Routes.User.BuildRead(UserId.Of(userId)), data: null, onResponse, onError);
}

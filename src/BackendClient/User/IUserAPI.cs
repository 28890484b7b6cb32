/*
 * Returns nothing from its methods: the result or the error arrives through callbacks, and either
 * may be null.
 */
using Nimbral.Common.Authentication;
using Nimbral.Common.User;

namespace Nimbral.ClientAPI.User;

/// <summary>Callback-based variant of the user API. Not used by the game.</summary>
public interface IUserAPI
{
    void CreateUser(CreateUserRequest request, Action<UserDto>? onResponse, Action<Error>? onError);

    void Authenticate(LoginRequest request, Action<SessionInfoDto>? onResponse, Action<Error>? onError);

    /// <summary>
    /// Takes the id as a plain string, where IUserApiAsync takes a UserId.
    /// </summary>
    void ChangeName(string userId, string name, Action<UserDto>? onResponse, Action<Error>? onError);

    void FindUser(string userId, Action<UserDto>? onResponse, Action<Error>? onError);
}

using Nimbral.Common.Authentication;
using Nimbral.Common.User;

namespace Nimbral.ClientAPI.User;

/// <summary>Accounts: creating a guest, logging in, names, and other players' public data.</summary>
public interface IUserApiAsync
{
    Task<UserDto> CreateUser(CreateUserRequest request);

    /// <summary>Opens a session. Every later request of either transport carries it.</summary>
    Task<SessionInfoDto> Authenticate(LoginRequest request);

    /// <summary>Opens any player's session; accepted only by a backend in developer mode.</summary>
    Task<SessionInfoDto> AuthenticateWithoutValidation(LoginRequest request);

    Task<UserDto> ChangeName(UserId userId, string name);

    Task<UserDto> FindUser(UserId userId);

    Task<UserDto> Ban(UserId userId, DateTime bannedUntil);

    Task<UserDto> UnBan(UserId userId);
}

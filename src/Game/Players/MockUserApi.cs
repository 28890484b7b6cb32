using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;
using Vantor.Common.User;

namespace Korvex.Nimbral.Libs.Rest.User;

/// <summary>Offline replacement for the user API: a single player whose login always succeeds.</summary>
public sealed class MockUserApi : IUserApiAsync
{
    public const string OFFLINE_USER_ID = "OfflineUserId";
    public const string OFFLINE_USER_NAME = "OfflineUserId";
    public const string OFFLINE_SESSION_TOKEN = "OfflineToken";

    private static readonly ILogger _logger = LoggerProvider.Get<MockUserApi>();

    public Task<UserDto> CreateUser(CreateUserRequest request)
    {
        _logger.Debug("OFFLINE MODE: We are mocking the creation of a user.");
        return OfflineUser();
    }

    public Task<SessionInfoDto> Authenticate(LoginRequest request)
    {
        _logger.Debug("OFFLINE MODE: Mock Authentication.");
        return AuthenticateWithoutValidation(request);
    }

    public Task<SessionInfoDto> AuthenticateWithoutValidation(LoginRequest request) =>
        Task.FromResult(new SessionInfoDto { UserId = OFFLINE_USER_ID, SessionToken = OFFLINE_SESSION_TOKEN });

    public Task<UserDto> ChangeName(UserId userId, string name) => OfflineUser();

    public Task<UserDto> FindUser(UserId userId) => OfflineUser();

    public Task<UserDto> Ban(UserId userId, DateTime bannedUntil) => OfflineUser();

    public Task<UserDto> UnBan(UserId userId) => OfflineUser();

    private static Task<UserDto> OfflineUser() => Task.FromResult(new UserDto
    {
        UserId = OFFLINE_USER_ID,
        UserName = OFFLINE_USER_NAME,
        UserMetadata = new PublicVantorUserMetadata(),
    });
}

/*
 * Checks when UserService asks the backend for another user's profile and what it stores from the
 * answer. The service writes to a TransientUserData that the reader shares, so tests trigger a
 * fetch through the service and look at the result through the reader. Clock and Backend are set
 * by hand: one decides how old a profile is, the other what a request returns and how many were
 * made.
 */
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Tests.Inventory;
using Korvex.Vantor.Utilities.TimeUtils;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;
using Nimbral.Common.User.Metadata;

namespace Korvex.Vantor.Tests.Players;

public sealed class UserMetaDataCacheTests : IDisposable
{
    private const string Other = "other";

    /// <summary>
    /// Supplies the balancing with the progression table and an inventory reader in the cache. As
    /// the first field it is ready before the constructor creates the service.
    /// </summary>
    private readonly InventoryFixture _inventory = new();
    private readonly Clock _clock = new();
    private readonly Backend _backend = new();
    private readonly UserDataReader _reader;
    private readonly UserService _service;

    public UserMetaDataCacheTests()
    {
        // With "me" as the local player, Other is treated as a different user, whose level comes
        // from the fetched record and not from the inventory.
        var data = new TransientUserData { UserId = "me" };
        _reader = new UserDataReader(data);
        DataReaders.Cache.Add(_reader);
        _service = new UserService(new UserDataWriter(data), _backend, _clock);
    }

    public void Dispose()
    {
        // Disposed before the fixture, in reverse order of creation, so the service is gone when
        // the host it ran on is torn down.
        _service.Dispose();
        _inventory.Dispose();
    }

    /// <summary>
    /// After 20 seconds the stored profile is still used, so the count stays at 1. At 61 seconds,
    /// or when forced, a second request goes out.
    /// </summary>
    [Theory]
    [InlineData(20, false, 1)]
    [InlineData(61, false, 2)]
    [InlineData(20, true, 2)]
    public async Task A_profile_is_fetched_again_after_a_minute_or_when_forced(float secondsLater, bool force, int requests)
    {
        _clock.Time = 100;
        await _service.UpdateUserMetaDataAsync(Other);

        _clock.Time += secondsLater;
        await _service.UpdateUserMetaDataAsync(Other, force);

        Assert.Equal(requests, _backend.Requests);
    }

    [Fact]
    public void A_running_fetch_is_not_repeated_even_when_forced()
    {
        // This task never completes, which keeps the first fetch running for the whole test.
        _backend.Answer = new TaskCompletionSource<UserDto>().Task;

        var first = _service.UpdateUserMetaDataAsync(Other);
        var second = _service.UpdateUserMetaDataAsync(Other, force: true);

        Assert.False(first.IsCompleted);
        // The second call returns at once instead of waiting for the running fetch, so its
        // completion does not mean that the profile has arrived.
        Assert.True(second.IsCompletedSuccessfully);
        Assert.Equal(1, _backend.Requests);
    }

    [Fact]
    public async Task A_failed_fetch_is_reported_and_can_be_repeated()
    {
        _backend.Answer = Task.FromException<UserDto>(new IOException("refused"));
        await Assert.ThrowsAsync<IOException>(() => _service.UpdateUserMetaDataAsync(Other));
        // The exception reaches the caller and nothing is stored for the user.
        Assert.Null(_reader.GetUserMetaData(Other));

        _backend.Answer = Backend.Profile(level: 2);
        // The clock has not moved and the call is not forced, so this works only if a failed fetch
        // neither starts the minute nor stays marked as running.
        await _service.UpdateUserMetaDataAsync(Other);

        Assert.Equal(2, _reader.GetUserMetaData(Other)?.Level);
    }

    [Fact]
    public async Task A_level_below_the_table_is_raised_to_the_start_level()
    {
        _backend.Answer = Backend.Profile(level: 0);

        await _service.UpdateUserMetaDataAsync(Other);

        Assert.Equal(1, _reader.GetUserMetaData(Other)?.Level);
        // The requirement belongs to the raised level: from level 1 the fixture's table asks 100
        // for level 2.
        Assert.Equal(100, _reader.GetUserMetaData(Other)?.NextLevelRequirement);
    }

    /// <summary>
    /// Stands still until a test sets Time, so the age of a profile is exact.
    /// </summary>
    private sealed class Clock : ITimeProvider
    {
        public float Time { get; set; }

        public float DeltaTime => 0;

        public float TimeSinceLevelLoad => Time;
    }

    private sealed class Backend : IUserApiAsync
    {
        public int Requests { get; private set; }

        /// <summary>
        /// Returned for each request until a test replaces it, which allows a finished, failed or
        /// never-ending answer.
        /// </summary>
        public Task<UserDto> Answer { get; set; } = Profile(level: 1);

        /// <summary>
        /// The record carries the id in Other whichever user was asked for.
        /// </summary>
        public static Task<UserDto> Profile(int level) =>
            Task.FromResult(new UserDto { UserId = Other, UserMetadata = new PublicUserMetadata { Level = level } });

        public Task<UserDto> FindUser(UserId userId)
        {
            // Counts before answering, so failed and unfinished fetches are included.
            Requests++;
            return Answer;
        }

        public Task<UserDto> CreateUser(CreateUserRequest request) => throw new NotSupportedException();

        public Task<SessionInfoDto> Authenticate(LoginRequest request) => throw new NotSupportedException();

        public Task<SessionInfoDto> AuthenticateWithoutValidation(LoginRequest request) => throw new NotSupportedException();

        public Task<UserDto> ChangeName(UserId userId, string name) => throw new NotSupportedException();

        public Task<UserDto> Ban(UserId userId, DateTime bannedUntil) => throw new NotSupportedException();

        public Task<UserDto> UnBan(UserId userId) => throw new NotSupportedException();
    }
}

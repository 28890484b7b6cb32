using Korvex.Quendel.DevCon;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Data.Mappers;
using Korvex.Vantor.Global.User.Notifications;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Constants;
using Korvex.Vantor.Utilities.TimeUtils;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.User;
using Environment = Korvex.Vantor.System.Environment;
using GameArea = Korvex.Quendel.DevCon.GameArea;

namespace Korvex.Vantor.Global.User.Services;

/// <inheritdoc/>
public sealed class UserService : IUserService
{
    private const int REQUEST_TRY_COUNT = 5;
    private const int Unauthorized = 401;
    private const float ONE_MINUTE = 60;
    private const string ProgressionTableName = "player_progression_table";

    private static readonly ILogger _logger = LoggerProvider.Get<UserService>();
    private static readonly TimeSpan _pauseBetweenTries = TimeSpan.FromSeconds(1);

    private readonly PlayerPrefsPersistence _persistence = new(Environment.TargetBackendEnvironment.Tag);
    private readonly LoginStore _logins = new(Environment.TargetBackendEnvironment.Tag);
    private readonly UserDataReader _reader = DataReaders.Cache.Require<UserDataReader>();
    private readonly Action<UserMetaDataUpdated> _publishMetaDataUpdated = NotificationBuses.Application.GetPublishDataAction<UserMetaDataUpdated>();

    private readonly HashSet<string> _runningUpdates = [];
    private readonly UserDataWriter _writer;
    private readonly IUserApiAsync _userApi;
    private readonly ITimeProvider _time;
    private Action? _unsubscribe;
    private bool _isDisposed;

    public UserService(UserDataWriter userDataWriter, IUserApiAsync userApi, ITimeProvider timeProvider)
    {
        _writer = userDataWriter;
        _userApi = userApi;
        _time = timeProvider;
        NotificationBuses.Application.Subscribe<InventoryItemChangedNotification>(OnInventoryItemChanged, ref _unsubscribe);
    }

    private static bool KeepsAccount => !Environment.IsOfflineMode && !Environment.IsScenarioEditor;

    private static ResourceRef<LevelableItemResource> UserProgression => Balancing.Singleton<CurrenciesSingleton>().UserProgression;

    public void CreateUser(string userName, string validationString, Action? successHandler, Action<Error?>? errorHandler)
    {
        TaskRunner.Start(Attempt(Send, OnCreated, "Error creating guest account", GiveUp));

        Task<UserDto> Send()
        {
            _logger.Info("Trying to create guest account...");
            return _userApi.CreateUser(new CreateUserRequest
            {
                Name = userName,
                Validation = validationString,
                ClientVersion = Environment.BuildInfo.ClientVersion,
                BalancingVersion = GetBalancingOverride(),
            });
        }

        void GiveUp(Error? error)
        {
            errorHandler?.Invoke(error);
            _logger.Error("Retried as many times as possible but still could not create a guest account.");
        }

        void OnCreated(UserDto user)
        {
            _logger.Debug("Successfully created a new user: {0},  user name: {1}", user.UserId, user.UserName);
            SetAndPersistUser(user, isNewUser: true);
            if (KeepsAccount) _logins.Save(new StoredLogin(user.UserId!, user.UserName ?? "", validationString));
            successHandler?.Invoke();
        }
    }

    public void Authenticate(string? userId, string validationString, Action? successHandler, Action<Error?>? errorHandler)
    {
        if (_persistence.GetPersistedData<CheatLoggedInUserData>() is { UserId: { Length: > 0 } otherUser })
        {
            _logger.Warn("Logging in with another user without authentication. " +
                         "Use the cheat ClearUserLogin if you don't want to log in as this user anymore. ");
            LoginAs(otherUser, softReset: false, successHandler, errorHandler);
            return;
        }

        // The installation's secret may have been lost or replaced since the account was created.
        var secret = _logins.Load() is { } stored && stored.UserId == userId ? stored.Secret : validationString;
        var login = new StoredLogin(userId ?? "", _reader.GetLoggedInUserName() ?? "", secret);
        TaskRunner.Start(Attempt(Send, OnAuthenticated, "Authentication Failure", OnRefused));

        Task<SessionInfoDto> Send()
        {
            _logger.Info("Trying to authenticate as user: {0}, UserId: {1}...", _reader.GetLoggedInUserName(), userId);
            return _userApi.Authenticate(new LoginRequest
            {
                UserId = userId,
                Validation = secret,
                ClientVersion = Environment.BuildInfo.ClientVersion,
                BalancingVersion = GetBalancingOverride(),
            });
        }

        void OnRefused(Error? error)
        {
            if (KeepsAccount && error?.StatusCode == Unauthorized) SetLoginAside(login);
            errorHandler?.Invoke(error);
        }

        void OnAuthenticated(SessionInfoDto session)
        {
            if (KeepsAccount) _logins.Save(login);
            successHandler?.Invoke();
            _logger.Info("Using balancing version '{0}'", session.BalancingVersion);
            Environment.BuildInfo.BalancingVersionName = session.BalancingVersion;
        }
    }

    public bool LoadPersistentUserData()
    {
        // The offline API knows only its own user, so the stored account would get no profile.
        if (!KeepsAccount) return false;

        var stored = _persistence.GetPersistedData<TransientUserData>();
        if (_logins.Load() is { } login && login.UserId != stored?.UserId)
        {
            _logger.Warn("Restoring the user record in the preferences from the stored login.");
            stored = new TransientUserData { UserId = login.UserId, Name = login.Name };
            _persistence.PersistData(stored);
        }

        if (stored?.UserId is not { Length: > 0 }) return false;
        _writer.SetLoggedInUserId(stored.UserId);
        _writer.SetLoggedInUserName(stored.Name);
        _writer.SetIsNewUser(stored.IsNewUser);
        return true;
    }

    public Task UpdateCurrentUserMetaDataAsync(bool force = false) => UpdateUserMetaDataAsync(_reader.GetLoggedInUserId()!, force);

    public async Task UpdateUserMetaDataAsync(string userId, bool force = false)
    {
        var isFresh = _reader.GetUserMetaData(userId) is not null && _time.Time - _reader.GetMetaDataUpdatedTime(userId) < ONE_MINUTE;
        if ((isFresh && !force) || !_runningUpdates.Add(userId)) return;
        try
        {
            UpdatePlayerProgressionTable();
            UpdateUserData(await _userApi.FindUser(UserId.Of(userId)));
        }
        finally
        {
            _runningUpdates.Remove(userId);
        }
    }

    public async Task ChangeUserNameAsync(string newName)
    {
        var userId = _reader.GetLoggedInUserId()!;
        var user = await _userApi.ChangeName(UserId.Of(userId), newName);
        _logger.Info("Change User Name to {0}", newName);
        SetAndPersistUser(user, _reader.IsNewUser()); // still to be welcomed after a restart
        if (_reader.GetUserMetaData(userId) is null) return;
        _writer.SetMetaDataUserName(userId, user.UserName);
        _publishMetaDataUpdated(new UserMetaDataUpdated(userId));
    }

    public void UpdatePlayerProgressionTable()
    {
        if (_reader.IsProgressionTableInitialized()) return;
        if (Balancing.GetAll<ProgressionTableResource>().FirstOrDefault(static table => table.Name == ProgressionTableName) is { } table)
            _writer.SetProgressionData(PlayerLevels.Create(table));
        else _logger.Error("User Progression Table not found in balancing");
    }

    public void UpdateUserData(UserDto userDto)
    {
        var userId = userDto.UserId!;
        var level = userDto.UserMetadata?.Level ?? 0;
        _writer.SetUserMetaData(userId, UserDTOMapper.Map(userDto, GetCostOfLevel(level + 1)), _time.Time);
        CopyProgressFromInventory(userId);
        UpdatePlayerProgressionTable();
        FixLevel(userId);
        _publishMetaDataUpdated(new UserMetaDataUpdated(userId));
    }

    public void SetAndPersistIsNewUser(bool isNewUser)
    {
        _writer.SetIsNewUser(isNewUser);
        if (!KeepsAccount || _persistence.GetPersistedData<TransientUserData>() is not { } stored) return;
        stored.IsNewUser = false;
        _persistence.PersistData(stored);
    }

    /// <summary>Stops retrying: the next start logs in itself, and two concurrent attempts would create two accounts.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    [CheatCommand("NukeAccount", "Resets Account (on the frontend) and creates a new account", CheatCategories.ACCOUNT, GameArea.Global)]
    public void ResetAccount(bool confirmation)
    {
        if (!confirmation) return;
        Machine.Preferences.DeleteAll();
        _logins.Delete();
        ChallengeSaveGameUtils.WipeSaves();
        VantorBootstrapRunner.Restart();
    }

    [CheatCommand("GetCurrentUserId", "Get Current Player Id", CheatCategories.ACCOUNT, GameArea.Global)]
    public string? GetCurrentUserId(bool saveToClipboard = true)
    {
        var userId = _reader.GetLoggedInUserId();
        if (saveToClipboard) ClipboardUtils.CopyToClipboard(userId ?? "");
        return userId;
    }

    [CheatCommand("LoginAsUser", "Logs in as the user with the userId provided", CheatCategories.ACCOUNT, GameArea.Global)]
    public void LoginAsUserWithoutAuthentication(string userId, bool softReset = true, Action? successCallback = null) =>
        LoginAs(userId, softReset, successCallback, null);

    [CheatCommand("ClearUserLogin", "Clears the persisted data which allows us to login with a user without validating", CheatCategories.ACCOUNT, GameArea.Global)]
    public void ClearNoUserAuthenticationData()
    {
        _persistence.PersistData(new CheatLoggedInUserData { UserId = "" });
        VantorBootstrapRunner.Restart();
    }

    private static string? GetBalancingOverride()
    {
        if (Environment.BuildInfo.BalancingVersionName is not { Length: > 0 } version) return null;
        _logger.Debug("Using balancing override '{0}'", version);
        return version;
    }

    private void LoginAs(string userId, bool softReset, Action? successHandler, Action<Error?>? errorHandler)
    {
        var request = new LoginRequest { UserId = userId, BalancingVersion = Environment.BuildInfo.BalancingVersionName };
        TaskRunner.Start(Attempt(
            () => _userApi.AuthenticateWithoutValidation(request), OnAuthenticated, "Authentication Failure", errorHandler));

        void OnAuthenticated(SessionInfoDto session)
        {
            _writer.SetLoggedInUserId(session.UserId);
            _writer.SetLoggedInUserName("");
            _writer.SetIsNewUser(false);
            if (softReset)
            {
                _persistence.PersistData(new CheatLoggedInUserData { UserId = session.UserId });
                VantorBootstrapRunner.Restart();
            }

            successHandler?.Invoke();
        }
    }

    /// <summary>
    /// Tries up to five times, with a delay after each failure. During maintenance it stops silently, because the goodbye
    /// popup takes over.
    /// </summary>
    private async Task Attempt<T>(Func<Task<T>> send, Action<T> onSuccess, string failure, Action<Error?>? errorHandler)
    {
        for (var triesLeft = REQUEST_TRY_COUNT; !_isDisposed; await Task.Delay(_pauseBetweenTries, Time.Provider))
        {
            T answer;
            try
            {
                answer = await send();
            }
            catch (Exception exception)
            {
                if (_isDisposed) return;
                _logger.Error(exception, failure);
                triesLeft--;
                if (MaintenanceModeResponseHandler.IsMaintenance(exception)) return;
                if (triesLeft > 0) continue;
                errorHandler?.Invoke(exception as Error);
                return;
            }

            if (!_isDisposed) onSuccess(answer);
            return;
        }
    }

    /// <summary>Without this a login that the backend refuses would lock the player out at every start.</summary>
    private void SetLoginAside(StoredLogin login)
    {
        _logger.Error("The backend refuses the stored login of {0}. It is set aside, and the next start creates a guest.", login.UserId);
        _logins.SetAside(login);
        Machine.Preferences.Delete(_persistence.GetPlayerPrefKeyFromType(typeof(TransientUserData)));
        Machine.Preferences.Delete(SetupMessageInboxDataStep.NextCheckKey);
        _writer.SetLoggedInUserId(null);
        _writer.SetLoggedInUserName(null);
    }

    private void SetAndPersistUser(UserDto user, bool isNewUser)
    {
        _writer.SetLoggedInUserId(user.UserId);
        _writer.SetLoggedInUserName(user.UserName);
        _writer.SetIsNewUser(isNewUser);
        if (!KeepsAccount) return;
        _persistence.PersistData(new TransientUserData { UserId = user.UserId, Name = user.UserName, IsNewUser = isNewUser });
    }

    private void OnInventoryItemChanged(InventoryItemChangedNotification change)
    {
        if (change.Item.Guid != UserProgression.Guid || _reader.GetLoggedInUserId() is not { } userId) return;
        if (_reader.GetUserMetaData(userId) is not null)
        {
            CopyProgressFromInventory(userId);
            UpdatePlayerProgressionTable();
            FixLevel(userId);
        }

        _publishMetaDataUpdated(new UserMetaDataUpdated(userId));
    }

    /// <summary>For the logged-in player the inventory is newer than a fetched profile. Local deltas do not count.</summary>
    private void CopyProgressFromInventory(string userId)
    {
        if (userId != _reader.GetLoggedInUserId()) return;

        // This service is created before the inventory, so the reader cannot be fetched at construction. The practice inventory would
        // report a level of 999.
        var inventory = PracticeChallengeInventoryDataReader.Unwrap(DataReaders.Cache.Require<IInventoryDataReader>());
        if (inventory.TryGetItemCount(UserProgression, out var progress)) _writer.SetUserMetaDataLevelProgression(userId, progress);
        if (inventory.TryGetItemLevel(UserProgression, out var level)) _writer.SetUserMetaDataLevel(userId, level);
    }

    private void FixLevel(string userId)
    {
        var startLevel = _reader.GetStartLevel();
        if (_reader.GetUserMetaData(userId)!.Value.Level < startLevel)
        {
            _logger.Warn("Level below start level {0} found", startLevel);
            _writer.SetUserMetaDataLevel(userId, startLevel);
        }

        _writer.SetNextLevelRequirement(userId, GetCostOfLevel(_reader.GetUserMetaData(userId)!.Value.Level + 1));
    }

    private int? GetCostOfLevel(int level) => _reader.TryGetProgressionInfoForLevel(level, out var info) ? info.Cost : null;
}

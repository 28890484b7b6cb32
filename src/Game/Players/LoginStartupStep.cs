using Korvex.Nimbral.Libs.Rest.Extensions;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Startup;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Logs the player in, creating a guest account first for a new player.</summary>
public sealed class LoginStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Login, [ApplicationSteps.RestService, ApplicationSteps.User], initParams)
{
    private IUserService _users = null!;
    private ILoadingProgressService _progress = null!;
    private UserDataReader _reader = null!;

    /// <summary>Must stay between this installation and the backend: anyone who has it can log in as this player.</summary>
    private static string Secret => Machine.Device.LoginSecret;

    protected override void RunLogicInternal()
    {
        _users = InitParams.ServiceLocator.Require<IUserService>();
        _progress = InitParams.ServiceLocator.Require<ILoadingProgressService>();
        _reader = DataReaders.Cache.Require<UserDataReader>();
        if (_users.LoadPersistentUserData() || _reader.IsLoggedIn()) Authenticate();
        else CreateGuest();
    }

    private void Authenticate()
    {
        var text = _progress.AddLocalizedText("LoadingProgress_Authenticating", "Authenticating", LoadingTextPriority.Default);
        _users.Authenticate(_reader.GetLoggedInUserId(), Secret, () =>
        {
            _progress.RemoveText(text);
            Logger.Info("Authentication successful, Opening session.");
            OnSuccess();
        }, error => Fail("Login Failed: {0}", error, isSetAside: _reader.GetLoggedInUserId() is null));
    }

    private void CreateGuest()
    {
        Logger.Debug("Beginning new account login process...");
        var text = _progress.AddLocalizedText("LoadingProgress_CreatingUser", "Creating User", LoadingTextPriority.Default);
        _users.CreateUser(RandomNameUtils.GetRandomName(), Secret, () =>
        {
            _progress.RemoveText(text);
            Authenticate();
            if (_reader.IsLoggedIn()) Logger.Debug("Authenticated");
            else Logger.Error("Failed to Authenticate as the userService returned that the user was not logged in after authentication");
        }, error => Fail(error is null ? "New Account Login Failed" : "New Account Login Failed: {0}", error));
    }

    private void Fail(string text, Error? error, bool isSetAside = false)
    {
        Logger.Error(text, error?.ToPrettyString());
        if (error?.ExceptionDTO?.Code == KnownErrors.Balancing.IncorrectBalancing("").ErrorCode)
        {
            // The message names the invalid content file and its line.
            OnError(error.Message, errorCode: (int)error.StatusCode);
            return;
        }

        var reason = isSetAside ? "Common_Error_Login_SetAside" :
            Environment.Services is { BackendAddress: null, HasLocalBackendFailed: true } ? "Common_Error_Login_LocalBackend" : "Common_Error_Login_Failed";
        OnError("Failed to log in", reason, (int)(error?.StatusCode ?? 0));
    }
}

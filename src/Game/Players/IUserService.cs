using Nimbral.ClientAPI;
using Nimbral.Common.User;

namespace Korvex.Vantor.Global.User.Services;

/// <summary>Manages the player's account on this device and fetches other players' public profiles.</summary>
public interface IUserService : IService
{
    /// <summary>
    /// Creates a guest account. At most one callback is invoked; the error is null when the failure did not come from the
    /// backend.
    /// </summary>
    void CreateUser(string userName, string validationString, Action? successHandler, Action<Error?>? errorHandler);

    /// <summary>Opens a session.</summary>
    /// <inheritdoc cref="CreateUser"/>
    void Authenticate(string? userId, string validationString, Action? successHandler, Action<Error?>? errorHandler);

    /// <summary>False when no user is stored on this device.</summary>
    bool LoadPersistentUserData();

    Task UpdateCurrentUserMetaDataAsync(bool force = false);

    /// <summary>Fetches a player's public data, unless it was fetched within the last minute.</summary>
    Task UpdateUserMetaDataAsync(string userId, bool force = false);

    Task ChangeUserNameAsync(string newName);

    void UpdatePlayerProgressionTable();

    /// <summary>Stores user data from a backend response.</summary>
    void UpdateUserData(UserDto userDto);

    void SetAndPersistIsNewUser(bool isNewUser);
}

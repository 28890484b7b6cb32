using Korvex.Library.Component.ServiceLocator.Interfaces;
using Nimbral.ClientAPI;
using Nimbral.Common.User;

namespace Korvex.Vantor.Global.User.Services;

/// <summary>Looks after the player's account on this device, and fetches what may be known of other players.</summary>
public interface IUserService : IService
{
    /// <summary>Makes a guest's account. At most one of the callbacks comes; the error is null when the backend had no part in it.</summary>
    void CreateUser(string userName, string validationString, Action? successHandler, Action<Error?>? errorHandler);

    /// <summary>Opens a session.</summary>
    /// <inheritdoc cref="CreateUser"/>
    void Authenticate(string? userId, string validationString, Action? successHandler, Action<Error?>? errorHandler);

    /// <summary>False when nobody has played here yet.</summary>
    bool LoadPersistentUserData();

    Task UpdateCurrentUserMetaDataAsync(bool force = false);

    /// <summary>Fetches a player's public data, unless it came within the last minute.</summary>
    Task UpdateUserMetaDataAsync(string userId, bool force = false);

    Task ChangeUserNameAsync(string newName);

    void UpdatePlayerProgressionTable();

    /// <summary>Takes over what an answer of the backend says about a player.</summary>
    void UpdateUserData(UserDto userDto);

    void SetAndPersistIsNewUser(bool isNewUser);
}

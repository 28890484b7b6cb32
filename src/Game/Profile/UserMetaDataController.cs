using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Notifications;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Base of the profile controllers: redraws whenever the cached metadata of the shown player is updated.</summary>
public abstract class UserMetaDataController : Component, IController
{
    /// <summary>The placeholder text for a field without a value.</summary>
    public const string NoValue = "-";

    private Action? _unsubscribe;

    [field: Inject] protected UserDataReader Users { get; private set; } = null!;

    protected bool IsInitialized => _unsubscribe is not null;

    protected virtual string? ShownUserId => Users.GetLoggedInUserId();

    /// <summary>Does nothing when already initialized.</summary>
    public void InitializeController(ServiceLocator services)
    {
        if (IsInitialized) return;
        NotificationBuses.Application.Subscribe<UserMetaDataUpdated>(OnMetaDataUpdated, ref _unsubscribe);
        Initialize(services);
    }

    public virtual void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>Null until a design has been rated: every rating is at least one star.</summary>
    protected static float? GetStars(UserMetaData metaData) =>
        metaData.WithSubmissionsMetaData?.GetStarRating() is > 0 and var stars ? stars : null;

    protected abstract void Initialize(ServiceLocator services);

    protected abstract void Draw(UserMetaData metaData);

    /// <summary>Without cached metadata the screen stays as it is.</summary>
    protected void Redraw()
    {
        if (!IsDestroyed && Users.GetUserMetaData(ShownUserId) is { } metaData) Draw(metaData);
    }

    /// <summary>The registry does not dispose a controller whose screen was destroyed before the area ended.</summary>
    protected override void OnDestroyed() => Dispose();

    private void OnMetaDataUpdated(UserMetaDataUpdated update)
    {
        if (update.UserId == ShownUserId) Redraw();
    }
}

using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Notifications;

namespace Korvex.Vantor.Core.Confirmation;

/// <summary>The panel with the OK, retry and cancel buttons for a drawn road.</summary>
public sealed class ConfirmationPanelController : ControllerComponent, IConfirmationPanelContainer, IController
{
    /// <summary>The button drives the "Disabled" parameter of its animator.</summary>
    [Authored] private AnimatedButton _buttonOk = null!;
    [Authored] private SceneObject _retryButton = null!;

    [Inject(Optional = true)] private IMainInputRouter? _mainInputRouter;

    private Action? _publishRetry;
    private Action? _publishCancelled;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        _publishRetry = bus.GetPublishAction<RetryPlacementNotification>();
        _publishCancelled = bus.GetPublishAction<PlacementCancelledNotification>();
        SetVisible(false);
    }

    public void SetVisible(bool visible)
    {
        Owner.SetActive(visible);
        if (visible) _buttonOk.UpdateState();
    }

    public void SetOkButtonEnabled(bool isEnabled) => _buttonOk.Interactable = isEnabled;

    public void SetRetryButtonVisible(bool visible) => _retryButton.SetActive(visible);

    public void Confirm()
    {
        if (!_buttonOk.Interactable) return;

        SetVisible(false);
        _mainInputRouter?.OnPlacementConfirmed();
    }

    public void Retry() => _publishRetry?.Invoke();

    public void Cancel()
    {
        SetVisible(false);
        _publishCancelled?.Invoke();
    }

    public void Dispose()
    {
        if (ReferenceEquals(GlobalServices.Get<IConfirmationPanelContainer>(), this)) GlobalServices.Bind<IConfirmationPanelContainer>(null!);
    }

    protected override void OnDestroyed() => Dispose();
}

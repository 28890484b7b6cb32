using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.Confirmation;

/// <summary>The panel with the OK, retry and cancel buttons for a drawn road.</summary>
public sealed class ConfirmationPanelController : ControllerComponent, IConfirmationPanelContainer, IController
{
    [Authored] private Animator _animator = null!;

    /// <summary>The button drives the "Disabled" parameter of its animator.</summary>
    [Authored] private AnimatedButton _buttonOk = null!;
    [Authored] private SceneObject _retryButton = null!;

    [Inject(Optional = true)] private IMainInputRouter? _mainInputRouter;
    [Inject(Optional = true)] private IErrorsService? _notices;
    [Inject] private LocaDataReader _texts = null!;

    private Action? _publishRetry;
    private Action? _publishCancelled;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        _publishRetry = bus.GetPublishAction<RetryPlacementNotification>();
        _publishCancelled = bus.GetPublishAction<PlacementCancelledNotification>();
        Owner.SetActive(false);
    }

    public void SetVisible(bool visible)
    {
        // The panel's own buttons hide it themselves, so the player has left the tool with a valid road that looks finished.
        if (!visible && Owner.IsActive && _buttonOk.Interactable)
            _notices?.ShowNotice(_texts.Tr("Confirmation_Dropped"), _texts.Tr("Confirmation_DroppedText"));

        Owner.SetActive(visible);
        if (visible) _buttonOk.UpdateState();
    }

    public void SetOkButtonEnabled(bool isEnabled) => _buttonOk.Interactable = isEnabled;

    public void SetRetryButtonVisible(bool visible) => _retryButton.SetActive(visible);

    public void Confirm()
    {
        if (!_buttonOk.Interactable) return;

        Owner.SetActive(false);
        _mainInputRouter?.OnPlacementConfirmed();
    }

    public void Retry() => _publishRetry?.Invoke();

    public void Cancel()
    {
        Owner.SetActive(false);
        _publishCancelled?.Invoke();
    }

    public void Dispose()
    {
        if (ReferenceEquals(GlobalServices.Get<IConfirmationPanelContainer>(), this)) GlobalServices.Bind<IConfirmationPanelContainer>(null!);
    }

    /// <summary>While a valid road waits, a drag over the land moves the camera. The player may have wanted to draw the next road.</summary>
    protected override void OnUpdate()
    {
        if (_buttonOk.Interactable && PlayerInput.WentDown(MouseButton.Left) && !EventSystem.Current.IsPointerOverUi) _animator.SetTrigger("Remind");
    }

    protected override void OnDestroyed() => Dispose();
}

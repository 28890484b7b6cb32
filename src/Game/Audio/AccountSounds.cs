using Korvex.Quendel.Audio.AudioEventHandler;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Errors.Notifications;
using Korvex.Vantor.Global.Shops.Notifications;

namespace Korvex.Vantor.Global.Audio;

/// <summary>Plays the event "Coins" for purchases and "Refused" for failed ones and for errors, in every area.</summary>
public sealed class AccountSounds : ControllerComponent, IController
{
    [Authored] private AudioEventHandler _handler = null!;

    private Action? _unsubscribe;
    private long _lastFrame = -1;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Application;
        bus.Subscribe<StructurePurchasedNotification>(_ => Play("Coins"), ref _unsubscribe);
        bus.Subscribe<ShopPurchaseSuccessNotification>(_ => Play("Coins"), ref _unsubscribe);
        bus.Subscribe<ShopPurchaseFailureNotification>(_ => Play("Refused"), ref _unsubscribe);
        bus.Subscribe<ErrorToastQueuedNotification>(() => Play("Refused"), ref _unsubscribe);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>Buying several kinds at once sends a notification for each; their sounds would add up.</summary>
    private void Play(string name)
    {
        if (_lastFrame == Time.Frame) return;
        _lastFrame = Time.Frame;
        _handler.PlayAudioEvent(name);
    }
}

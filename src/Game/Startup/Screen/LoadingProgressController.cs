/*
 * Listens for the two progress notifications and copies the current value from the reader to the
 * progress bar or the label. LoadingProgressStep calls InitializeController after it has put the
 * reader into the cache. Both subscriptions share one unsubscribe action, which runs on
 * destruction and before a new initialization.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Startup.Data;

namespace Korvex.Vantor.Startup;

/// <summary>
/// Shows the loading progress on the start-up screen. Deliberately not an area controller, because every area would
/// initialize it again.
/// </summary>
public sealed class LoadingProgressController : Component
{
    private const string Progress = "Progress";

    [Authored] private Animator _progressBar = null!;
    [Authored] private Label _label = null!;

    private LoadingProgressDataReader? _reader;
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        // Drops the subscriptions of an earlier call, so that a repeated call does not leave each
        // handler subscribed twice.
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _reader = DataReaders.Cache.Get<LoadingProgressDataReader>();
        var bus = NotificationBuses.Application;
        bus.Subscribe<LoadingPercentageUpdatedNotification>(ShowPercentage, ref _unsubscribe);
        bus.Subscribe<LoadingTextUpdatedNotification>(ShowText, ref _unsubscribe);
    }

    protected override void OnDestroyed() => _unsubscribe?.Invoke();

    /// <summary>
    /// The handlers are subscribed only after _reader is assigned, so they rely on the cache having
    /// held a reader by then.
    /// </summary>
    private void ShowPercentage() => _progressBar.SetFloat(Progress, _reader!.GetLoadingProgressPercentage());

    private void ShowText() => _label.Text = _reader!.GetLoadingProgressText();
}

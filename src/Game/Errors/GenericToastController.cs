/*
 * Plays queued toasts through a routine that takes the oldest, fills the element, waits and hides
 * it, until the queue is empty. InitializeController subscribes to ErrorToastQueuedNotification
 * and also starts at once, because toasts may have been queued before this element existed. Both
 * ways lead to StartDisplay, where _display tells whether a routine is already at work. Dispose
 * stops the routine and ends the subscription.
 */
using System.Collections;
using System.Text;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Utils;
using Korvex.Vantor.Global.Errors.Data;
using Korvex.Vantor.Global.Errors.Notifications;
using Korvex.Vantor.Global.Errors.Services;

namespace Korvex.Vantor.Global.Errors.Controllers;

/// <summary>Shows the queued errors in the toast element, one at a time.</summary>
public sealed class GenericToastController : Component, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<GenericToastController>();

    [Authored] private RichLabel? _text;
    [Authored] private SceneObject _alarm = null!;
    [Authored] private float _showToastAnimationDuration = 0.5f;
    [Authored] private float _hideToastAnimationDuration = 0.5f;

    [Inject] private IErrorsService _errors = null!;
    [Inject] private ErrorsDataReader _reader = null!;
    [Inject] private IUiDirector _director = null!;
    [Inject] private IRoutineRunner? _routines;

    private RoutineHandle? _display;
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        NotificationBuses.Application
            .Subscribe<ErrorToastQueuedNotification>(StartDisplay, ref _unsubscribe);
        InitializeUi();
    }

    public void InitializeUi()
    {
        // Without the handle, StartDisplay starts a new routine whatever state the old one
        // reports.
        _display = null;
        StartDisplay();
    }

    public void Dispose()
    {
        _routines?.StopRoutine(_display);
        _display = null;
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    private void StartDisplay()
    {
        // A running routine picks up new toasts in its own loop; a second one would overwrite the
        // text being shown.
        if (_display is not { IsRunning: true }) _display = _routines?.StartRoutine(Display());
    }

    private IEnumerator Display()
    {
        _logger.Debug("Starting to show toasts");
        while (_reader.FetchNextErrorToast() is { } toast)
        {
            // Removed before it is shown, so a routine stopped halfway leaves no toast to be
            // repeated; its callback is then not called.
            _errors.RemoveNextErrorToast();
            Fill(toast);
            TaskRunner.Start(_director.ShowToast());
            // With the default 0.5 second animations and a ShowDuration of 5, the callback runs
            // about 6 seconds after the toast appears.
            yield return Wait.Seconds(_showToastAnimationDuration);
            yield return Wait.Seconds(toast.ShowDuration);
            TaskRunner.Start(_director.HideToast());
            yield return Wait.Seconds(_hideToastAnimationDuration);
            toast.Callback?.Invoke();
        }

        // Covers a start with an empty queue, where the loop never hid the element.
        TaskRunner.Start(_director.HideToast());
        _logger.Debug("No more toasts to show");
    }

    private void Fill(ErrorToastData toast)
    {
        if (toast.Exception is null) _logger.Debug("Showing Error Toast {0}", toast.Message);
        else _logger.Error(toast.Exception, "Showing Error Toast");
        _alarm.SetActive(!toast.IsNotice);
        if (IsMissing(_text)) return;

        // Escaping keeps message and description from being read as markup; only the tags added
        // here take effect.
        var text = new StringBuilder($"<b>{Markup.Escape(toast.Message)}</b>");
        if (toast.Description is not null) text.Append('\n').Append(Markup.Escape(toast.Description));
        if (toast.Exception is not null) text.Append($"\n<size=70%><color=SoftText>Exception {toast.Exception.GetType().FullName}</color></size>");
        _text.Text = text.ToString();
    }
}

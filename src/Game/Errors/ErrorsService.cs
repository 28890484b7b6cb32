/*
 * Logs each toast or notice and queues it for GenericToastController, which shows them one by one.
 * Both show methods end in Enqueue, which stores the toast, asks the UI director to show the
 * element and then publishes the notification that wakes a listening controller. The controller
 * takes toasts off again through RemoveNextErrorToast.
 */
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Utils;
using Korvex.Vantor.Global.Errors.Data;
using Korvex.Vantor.Global.Errors.Notifications;

namespace Korvex.Vantor.Global.Errors.Services;

/// <inheritdoc/>
public sealed class ErrorsService(ErrorsDataWriter writer) : IErrorsService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ErrorsService>();

    private readonly ErrorsDataReader _reader = DataReaders.Cache.Require<ErrorsDataReader>();
    private readonly Action _publishQueued = NotificationBuses.Application.GetPublishAction<ErrorToastQueuedNotification>();

    public void ShowToast(string message, string? description, Exception? exception, Action? onShown, float showDuration)
    {
        var line = description is null ? message : $"{message} | {description}";
        if (exception is null) _logger.Error("{0}", line);
        else _logger.Error(exception, "{0}", line);
        Enqueue(new ErrorToastData(message, description, exception, showDuration, onShown));
    }

    public void ShowNotice(string message, string? description, float showDuration)
    {
        _logger.Info("{0}", message);
        Enqueue(new ErrorToastData(message, description, Exception: null, showDuration, Callback: null, IsNotice: true));
    }

    public void RemoveNextErrorToast()
    {
        // Queue.Dequeue throws on an empty queue, so a surplus call must end here.
        if (_reader.GetQueuedErrorToastsCount() > 0) writer.DequeueNextErrorToast();
    }

    private void Enqueue(ErrorToastData toast)
    {
        // Stored first, because the controller reads the queue as soon as it is woken and would
        // otherwise find nothing.
        writer.EnqueueErrorToast(toast);

        // A request can also fail while a restart has closed all screens.
        if (QuendelContainer.TryGet<IUiDirector>(out var director)) TaskRunner.Start(director!.ShowToast());
        _publishQueued();
    }
}

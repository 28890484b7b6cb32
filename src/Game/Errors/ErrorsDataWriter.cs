namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>Changes the queue of error toasts; only the service holds it.</summary>
public sealed class ErrorsDataWriter(ErrorsTransientModel model) : IDataWriter
{
    public void EnqueueErrorToast(ErrorToastData toast) => model.QueuedErrorToasts.Enqueue(toast);

    public void DequeueNextErrorToast() => model.QueuedErrorToasts.Dequeue();
}

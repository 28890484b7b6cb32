namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>Reads the queue of error toasts.</summary>
public sealed class ErrorsDataReader(ErrorsTransientModel model) : IDataReader
{
    public int GetQueuedErrorToastsCount() => model.QueuedErrorToasts.Count;

    /// <summary>Peeks at the oldest toast; null when the queue is empty.</summary>
    public ErrorToastData? FetchNextErrorToast() => model.QueuedErrorToasts.TryPeek(out var next) ? next : null;
}

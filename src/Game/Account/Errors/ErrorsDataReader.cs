using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>Tells which failures wait to be shown.</summary>
public sealed class ErrorsDataReader(ErrorsTransientModel model) : IDataReader
{
    public int GetQueuedErrorToastsCount() => model.QueuedErrorToasts.Count;

    /// <summary>The oldest one, which stays in its place; null when nothing waits.</summary>
    public ErrorToastData? FetchNextErrorToast() => model.QueuedErrorToasts.TryPeek(out var next) ? next : null;
}

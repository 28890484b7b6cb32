/*
 * Holds the one queue that ErrorsDataWriter changes and ErrorsDataReader peeks at, so both need
 * the same instance.
 */
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>The queued error toasts, oldest first.</summary>
public sealed class ErrorsTransientModel : ISimpleTransientModel
{
    public Queue<ErrorToastData> QueuedErrorToasts { get; } = new();

    public void Initialize()
    {
    }
}

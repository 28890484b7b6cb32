using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>The failures that wait to be shown, oldest first.</summary>
public sealed class ErrorsTransientModel : ISimpleTransientModel
{
    public Queue<ErrorToastData> QueuedErrorToasts { get; } = new();

    public void Initialize()
    {
    }
}

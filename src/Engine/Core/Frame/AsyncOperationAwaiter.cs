using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Korvex.Engine;

/// <summary>Lets code await an engine operation and go on inside its completion event; a failed one throws its error there.</summary>
public readonly struct AsyncOperationAwaiter(Operation operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsDone;

    public void OnCompleted(Action continuation) => operation.Completed += continuation;

    public void GetResult()
    {
        if (operation.Error is { } error) ExceptionDispatchInfo.Throw(error);
    }
}

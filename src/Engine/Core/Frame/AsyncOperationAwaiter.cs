using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Korvex.Engine;

/// <summary>
/// Makes an engine operation awaitable. The continuation runs inside the completion event; a failed operation rethrows its error.
/// </summary>
public readonly struct AsyncOperationAwaiter(Operation operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsDone;

    public void OnCompleted(Action continuation) => operation.Completed += continuation;

    public void GetResult()
    {
        if (operation.Error is { } error) ExceptionDispatchInfo.Throw(error);
    }
}

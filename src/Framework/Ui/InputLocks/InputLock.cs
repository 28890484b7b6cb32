/*
 * Takes a named lock on the handler when constructed and gives it back on Dispose.
 */
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Locks all input for one reason until it is disposed.</summary>
public sealed class InputLock : IDisposable
{
    private readonly InputLockHandler _handler;
    private readonly string _reason;
    private bool _isDisposed;

    public InputLock(string reason)
        : this(reason, QuendelContainer.Get<IUiDirector>().InputLockHandler)
    {
    }

    internal InputLock(string reason, InputLockHandler handler)
    {
        _handler = handler;
        _reason = reason;
        handler.Lock(reason);
    }

    public void Dispose()
    {
        // The handler stores a reason once, so a repeated Dispose could release a lock that
        // another holder has since taken under the same reason.
        if (_isDisposed) return;
        _isDisposed = true;
        _handler.Unlock(_reason);
    }
}

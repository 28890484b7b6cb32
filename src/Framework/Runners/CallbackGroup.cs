namespace Korvex.Quendel.Core;

/// <summary>
/// Calls a method when the expected number of callbacks has been received, and again on every later change while the count
/// is reached.
/// </summary>
public sealed class CallbackGroup
{
    private readonly Action? _groupCallback;
    private int _receivedCallbacks;
    private int _awaitedCallbacks;

    public CallbackGroup(int awaitedCallbacks, Action? groupCallback)
    {
        _groupCallback = groupCallback;
        SetTotalCallbacks(awaitedCallbacks);
    }

    public void ReceiveCallback()
    {
        _receivedCallbacks++;
        CheckCallbacks();
    }

    public void AddAwaitedCallbacks(int awaitedCallbacks) => SetTotalCallbacks(_awaitedCallbacks + awaitedCallbacks);

    /// <summary>Expects this many more callbacks in addition to those received.</summary>
    public void SetRemainingCallbacks(int awaitedCallbacks) => SetTotalCallbacks(_receivedCallbacks + awaitedCallbacks);

    public void SetTotalCallbacks(int awaitedCallbacks)
    {
        _awaitedCallbacks = awaitedCallbacks;
        CheckCallbacks();
    }

    private void CheckCallbacks()
    {
        if (_receivedCallbacks >= _awaitedCallbacks) _groupCallback?.Invoke();
    }
}

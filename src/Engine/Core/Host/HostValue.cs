namespace Korvex.Engine;

/// <summary>
/// A static value that belongs to the running host instead of the process: the second host of a process starts afresh.
/// While no host runs there is one for the time between hosts. Keep one in a static readonly field.
/// </summary>
public sealed class HostValue<T>(Func<T> create)
{
    private EngineHost? _owner;
    private bool _isMade;
    private T _value = default!;

    public T Value
    {
        get
        {
            Refresh();
            return _value;
        }
        set
        {
            Refresh();
            _value = value;
        }
    }

    private void Refresh()
    {
        var host = EngineHost.Running;
        if (_isMade && ReferenceEquals(host, _owner)) return;
        _value = create();
        _owner = host;
        _isMade = true;
    }
}

namespace Korvex.Engine;

/// <summary>
/// A static value scoped to the running host instead of the process: each new host starts with a fresh one, and so does the
/// period between hosts. Store it in a static readonly field.
/// </summary>
public sealed class HostValue<T>(Func<T> create)
{
    private EngineHost? _owner;
    private bool _isCreated;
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
        if (_isCreated && ReferenceEquals(host, _owner)) return;
        _value = create();
        _owner = host;
        _isCreated = true;
    }
}

namespace Korvex.Engine;

/// <summary>
/// A static value scoped to the running host instead of the process: each new host starts with a fresh one, and so does the
/// period between hosts. Store it in a static readonly field.
/// </summary>
public sealed class HostValue<T>(Func<T> create)
{
    private Slot? _slot;

    public T Value
    {
        get => Current.Value;
        set => Current.Value = value;
    }

    private Slot Current => _slot is { } slot && ReferenceEquals(slot.Owner, EngineHost.Running) ? slot : Create();

    private Slot Create()
    {
        var host = EngineHost.Running;
        var slot = new Slot(host, create());
        _slot = slot;

        // Otherwise a value that the next host never reads would keep this one alive, with all its assets.
        host?.WhenDisposed(() => Interlocked.CompareExchange(ref _slot, null, slot));
        return slot;
    }

    private sealed class Slot(EngineHost? owner, T value)
    {
        public EngineHost? Owner => owner;

        public T Value { get; set; } = value;
    }
}

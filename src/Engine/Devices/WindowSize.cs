namespace Korvex.Engine.Devices;

/// <summary>Tells when the window has another size, for pictures that are as large as it and have to be made anew.</summary>
public static class WindowSize
{
    private static readonly HostValue<Action?> _changed = new(static () => null);

    /// <summary>At the beginning of a frame; all canvases have followed already.</summary>
    public static event Action Changed
    {
        add => _changed.Value += value;
        remove => _changed.Value -= value;
    }

    internal static void Tell() => Listeners.Call(_changed.Value);
}

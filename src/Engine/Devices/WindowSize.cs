namespace Korvex.Engine.Devices;

/// <summary>Notifies of window resizes, so that window-sized render targets can be recreated.</summary>
public static class WindowSize
{
    private static readonly HostValue<Action?> _changed = new(static () => null);

    /// <summary>Raised at the start of a frame, after all canvases have been resized.</summary>
    public static event Action Changed
    {
        add => _changed.Value += value;
        remove => _changed.Value -= value;
    }

    internal static void RaiseChanged() => Listeners.Call(_changed.Value);
}

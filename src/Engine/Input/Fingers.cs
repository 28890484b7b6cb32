namespace Korvex.Engine.Input;

/// <summary>
/// The fingers on the screen and what happens to them. The canvas has seen the same press, move or release before these
/// callbacks run.
/// </summary>
public static class Fingers
{
    private static readonly HostValue<State> _state = new(static () => new State());

    /// <summary>All fingers of a frame are in the lists before the first one is reported.</summary>
    public static event Action<Finger> Down
    {
        add => _state.Value.Down += value;
        remove => _state.Value.Down -= value;
    }

    /// <summary>Once a frame for every finger, moved or not, from the frame of its "down" on.</summary>
    public static event Action<Finger> Set
    {
        add => _state.Value.Set += value;
        remove => _state.Value.Set -= value;
    }

    public static event Action<Finger> Up
    {
        add => _state.Value.Up += value;
        remove => _state.Value.Up -= value;
    }

    public static IReadOnlyList<Finger> All => _state.Value.All;

    /// <summary>Those that neither started over the interface nor are over it now.</summary>
    public static IReadOnlyList<Finger> Free => _state.Value.Free;

    /// <summary>Reports the frame: new fingers, all that touch, then those that lift.</summary>
    internal static void Report(List<Finger> landed, List<Finger> lifted)
    {
        var state = _state.Value;
        state.All.AddRange(landed);
        state.Free.Clear();
        foreach (var finger in state.All)
            if (finger is { StartedOverUi: false, IsOverUi: false }) state.Free.Add(finger);
        foreach (var finger in landed) Listeners.Call(state.Down, finger);
        for (var i = 0; i < state.All.Count; i++)
            if (!lifted.Contains(state.All[i])) Listeners.Call(state.Set, state.All[i]);
        foreach (var finger in lifted)
        {
            Listeners.Call(state.Up, finger);
            state.All.Remove(finger);
            state.Free.Remove(finger);
        }
    }

    private sealed class State
    {
        public List<Finger> All { get; } = [];

        public List<Finger> Free { get; } = [];

        public Action<Finger>? Down { get; set; }

        public Action<Finger>? Set { get; set; }

        public Action<Finger>? Up { get; set; }
    }
}

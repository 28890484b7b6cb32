namespace Korvex.Engine.Input;

/// <summary>The active touches and their events. The UI handles each press, move and release before these events are raised.</summary>
public static class Fingers
{
    private static readonly HostValue<State> _state = new(static () => new State());

    /// <summary>All new fingers of a frame are added to the lists before the first event is raised.</summary>
    public static event Action<Finger> Down
    {
        add => _state.Value.Down += value;
        remove => _state.Value.Down -= value;
    }

    /// <summary>Raised every frame for every finger, moved or not, starting with the frame in which it went down.</summary>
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

    /// <summary>The fingers that neither started over the UI nor are over it now.</summary>
    public static IReadOnlyList<Finger> Free => _state.Value.Free;

    /// <summary>Raises this frame's events: down for new fingers, set for held ones, then up for released ones.</summary>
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

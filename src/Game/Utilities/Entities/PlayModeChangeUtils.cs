namespace Korvex.Utilities;

/// <summary>
/// Lists the objects that an authoring tool notifies when it starts or stops play. The game itself never raises these events.
/// </summary>
public static class PlayModeChangeUtils
{
    /// <summary>A transition between an authoring tool's edit mode and play mode.</summary>
    public enum PlayModeStateChange
    {
        EnteredEditMode = 0,
        ExitingEditMode = 1,
        EnteredPlayMode = 2,
        ExitingPlayMode = 3,
    }

    /// <summary>Receives an authoring tool's play mode changes.</summary>
    public interface IPlayModeEventReceiver
    {
        void OnPlayModeChange(PlayModeStateChange playModeStateChange);
    }

    public static List<WeakReference<IPlayModeEventReceiver>> Receivers { get; } = [];

    public static void RegisterForEvents(IPlayModeEventReceiver receiver) => Receivers.Add(new(receiver));

    /// <summary>Removes one registration of the receiver.</summary>
    public static void DeregisterForEvents(IPlayModeEventReceiver receiver)
    {
        var index = Receivers.FindIndex(entry => entry.TryGetTarget(out var target) && ReferenceEquals(target, receiver));
        if (index >= 0) Receivers.RemoveAt(index);
    }

    /// <summary>Does nothing: there is no authoring tool whose events could be subscribed to.</summary>
    public static void CheckSubscription()
    {
    }
}

/*
 * Keeps a queue of components awaiting their Started hook and one HookList for each of the three
 * per-frame hooks. Add enters a component everywhere and Remove takes it out of the hook lists
 * only. In each frame the host calls RunStarts before the fixed steps, before the late updates and
 * before layout, so components added in between are started first.
 */
namespace Korvex.Engine;

/// <summary>Tracks the running components that receive per-frame hooks, and those that have not been started yet.</summary>
internal sealed class UpdateLists
{
    private readonly Queue<Component> _starts = new();
    private readonly HookList<FixedStep> _fixed = new();
    private readonly HookList<Update> _updates = new();
    private readonly HookList<LateUpdate> _lates = new();

    public void Add(Component component)
    {
        // A component added twice before it starts is queued twice; RunStarts skips the second
        // entry because IsStarted is set by then.
        if (!component.IsStarted && component.Kind.Has(Hooks.Started)) _starts.Enqueue(component);
        _fixed.Add(component);
        _updates.Add(component);
        _lates.Add(component);
    }

    public void Remove(Component component)
    {
        _fixed.Remove(component);
        _updates.Remove(component);
        _lates.Remove(component);
    }

    /// <summary>Starts the components enabled since the last call, so that none is updated or drawn before it has started.</summary>
    public void RunStarts()
    {
        while (_starts.TryDequeue(out var component))
        {
            // Remove leaves the queue alone, so a component that has stopped running is dropped
            // here. It stays unstarted and is queued again by its next Add.
            if (component.IsStarted || !component.IsRunning) continue;
            // Set before the hook runs, so that an Add during the hook does not queue the
            // component again.
            component.IsStarted = true;
            component.Notify(Hooks.Started);
        }
    }

    /// <summary>
    /// Called once for each fixed step that the clock grants, which may be zero or several times in
    /// a frame.
    /// </summary>
    public void RunFixedSteps() => _fixed.Run();

    public void RunUpdates() => _updates.Run();

    public void RunLateUpdates() => _lates.Run();

    /// <summary>
    /// Tells HookList which hook to call. Slot returns a reference to an int in the component, a
    /// different one for each hook, so the three lists do not overwrite each other's value.
    /// </summary>
    private readonly struct FixedStep : IFrameHook
    {
        public static Hooks Kind => Hooks.FixedStep;

        public static void Call(Component component) => component.CallFixedStep();

        public static ref int Slot(Component component) => ref component.FixedSlot;
    }

    private readonly struct Update : IFrameHook
    {
        public static Hooks Kind => Hooks.Update;

        public static void Call(Component component) => component.CallUpdate();

        public static ref int Slot(Component component) => ref component.UpdateSlot;
    }

    private readonly struct LateUpdate : IFrameHook
    {
        public static Hooks Kind => Hooks.LateUpdate;

        public static void Call(Component component) => component.CallLateUpdate();

        public static ref int Slot(Component component) => ref component.LateSlot;
    }
}

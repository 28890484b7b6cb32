/*
 * Schedules component hooks through a queue of pending starts and three slot arrays, one each for
 * updates, late updates and fixed steps. Add gives a component a slot per hook and stores the
 * index on the component, so Remove can blank that entry without searching. The blanks are counted
 * as holes, and the next pass over that array closes them before it calls anything. Indices
 * therefore never shift while a pass is running.
 */
namespace Korvex.Engine;

/// <summary>The running components with a per-frame hook, in the order in which they were enabled.</summary>
internal sealed class UpdateLists
{
    private readonly Queue<Component> _starts = new();
    private Component?[] _updates = new Component?[64];
    private Component?[] _lates = new Component?[16];
    private Component?[] _fixed = new Component?[16];
    /// <summary>
    /// The counts include holes, so they mark the end of the used range, not the number of live
    /// components.
    /// </summary>
    private int _updateCount;
    private int _lateCount;
    private int _fixedCount;
    private int _updateHoles;
    private int _lateHoles;
    private int _fixedHoles;

    /// <summary>
    /// Needs a component that holds no slots: a second call without Remove would overwrite the
    /// stored index and leave the earlier entry behind, unreachable for Remove.
    /// </summary>
    public void Add(Component component)
    {
        if (!component.IsStarted && component.Kind.Has(Hooks.Started)) _starts.Enqueue(component);
        if (component.Kind.Has(Hooks.Update)) component.UpdateSlot = Append(ref _updates, ref _updateCount, component);
        if (component.Kind.Has(Hooks.LateUpdate)) component.LateSlot = Append(ref _lates, ref _lateCount, component);
        if (component.Kind.Has(Hooks.FixedStep)) component.FixedSlot = Append(ref _fixed, ref _fixedCount, component);
    }

    /// <summary>
    /// A negative slot means the component is not in that list. The start queue is left alone,
    /// because RunStarts skips entries that are no longer running.
    /// </summary>
    public void Remove(Component component)
    {
        if (component.UpdateSlot >= 0)
        {
            _updates[component.UpdateSlot] = null;
            component.UpdateSlot = -1;
            _updateHoles++;
        }

        if (component.LateSlot >= 0)
        {
            _lates[component.LateSlot] = null;
            component.LateSlot = -1;
            _lateHoles++;
        }

        if (component.FixedSlot < 0) return;
        _fixed[component.FixedSlot] = null;
        component.FixedSlot = -1;
        _fixedHoles++;
    }

    /// <summary>Starts what became active since the last call, so that nothing is updated or drawn unstarted.</summary>
    public void RunStarts()
    {
        while (_starts.TryDequeue(out var component))
        {
            // A component enabled, disabled and enabled again before its start is queued twice;
            // the second entry is dropped here.
            if (component.IsStarted || !component.IsRunning) continue;
            // Set before the hook runs, so that re-enabling the component inside it does not queue
            // another start.
            component.IsStarted = true;
            component.Notify(Hooks.Started);
        }
    }

    public void RunFixedSteps()
    {
        if (_fixedHoles > 0) _fixedCount = Compact(_fixed, _fixedCount, ref _fixedHoles, static (c, i) => c.FixedSlot = i);
        var (list, count) = (_fixed, _fixedCount);
        for (var i = 0; i < count; i++)
        {
            try
            {
                // Shares its index with the outer loop: if entry 3 throws, the error is logged,
                // the outer loop steps to 4 and the pass goes on. One try thus covers many calls.
                for (; i < count; i++) list[i]?.CallFixedStep();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, list[i]);
            }
        }
    }

    public void RunUpdates()
    {
        if (_updateHoles > 0) _updateCount = Compact(_updates, _updateCount, ref _updateHoles, static (c, i) => c.UpdateSlot = i);
        // What is enabled during the pass stands behind this count, or in a larger array: its turn comes next frame.
        var (list, count) = (_updates, _updateCount);
        for (var i = 0; i < count; i++)
        {
            try
            {
                for (; i < count; i++) list[i]?.CallUpdate();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, list[i]);
            }
        }
    }

    public void RunLateUpdates()
    {
        if (_lateHoles > 0) _lateCount = Compact(_lates, _lateCount, ref _lateHoles, static (c, i) => c.LateSlot = i);
        var (list, count) = (_lates, _lateCount);
        for (var i = 0; i < count; i++)
        {
            try
            {
                for (; i < count; i++) list[i]?.CallLateUpdate();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, list[i]);
            }
        }
    }

    private static int Append(ref Component?[] list, ref int count, Component component)
    {
        // With 64 slots full, the array grows to 128 and the new component gets slot 64.
        if (count == list.Length) Array.Resize(ref list, count * 2);
        list[count] = component;
        return count++;
    }

    /// <summary>
    /// Moves live entries forward in their order and rewrites their slots: A, null, C becomes A, C,
    /// with C's slot going from 2 to 1 and a returned count of 2.
    /// </summary>
    private static int Compact(Component?[] list, int count, ref int holes, Action<Component, int> setSlot)
    {
        var to = 0;
        for (var from = 0; from < count; from++)
        {
            if (list[from] is not { } component) continue;
            list[to] = component;
            setSlot(component, to);
            to++;
        }

        // Drops the stale references behind the new end.
        Array.Clear(list, to, count - to);
        holes = 0;
        return to;
    }
}

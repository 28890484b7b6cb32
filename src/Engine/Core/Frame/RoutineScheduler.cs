/*
 * Runs routines and, at each yield, parks them in the queue that fits the yielded value. Start
 * runs a routine at once through Continue, which advances it until it has something to wait for.
 * In each frame the host calls BeginFrame, Run and RunEndOfFrame in that order; Run gathers what
 * is due in _thisFrame, sorts it and hands it to Wake, which continues the routine or parks it on
 * its disabled owner until Resume. Stopping a routine leaves its queue entries in place; they turn
 * stale and are dropped when reached.
 */
using System.Collections;

namespace Korvex.Engine;

/// <summary>Resumes routines at the right point in the frame. Timed waits cost nothing; conditions are polled once per frame.</summary>
internal sealed class RoutineScheduler(EngineHost host)
{
    /// <summary>
    /// Stands for one particular wait. Advance raises Version, so an entry queued at version 3 is
    /// stale once the routine has resumed and stands at 4.
    /// </summary>
    private readonly record struct Entry(Routine Routine, int Version)
    {
        public bool IsStale => Routine.IsDone || Routine.Version != Version;
    }

    /// <summary>
    /// List.Sort is not stable, but each routine has its own Order, so the result does not depend
    /// on how the entries were gathered.
    /// </summary>
    private static readonly Comparison<Entry> _byOrder = static (a, b) => a.Routine.Order.CompareTo(b.Routine.Order);

    /// <summary>
    /// The priority is the absolute due time, on the scaled clock here and on the real clock in the
    /// next queue.
    /// </summary>
    private readonly PriorityQueue<Entry, double> _scaled = new();
    private readonly PriorityQueue<Entry, double> _real = new();
    private readonly List<(Entry Entry, Wait.ConditionWait Condition, long Frame)> _conditions = [];
    private readonly List<(Entry Entry, Operation Operation)> _operations = [];
    private readonly List<(Entry Entry, Routine Other)> _routines = [];
    private readonly Dictionary<Component, List<Routine>> _owned = [];
    private List<Entry> _nextFrame = [];
    private List<Entry> _thisFrame = [];
    private List<Entry> _endOfFrame = [];
    private List<Entry> _ending = [];
    private long _lastOrder;

    public RoutineHandle Start(IEnumerator steps, Component? owner)
    {
        var routine = new Routine(steps, owner, ++_lastOrder);
        // A null owner is allowed; such a routine is not tracked in _owned and is never paused.
        if (EngineObject.IsMissing(owner) && owner is not null)
        {
            EngineLog.Error("A destroyed component cannot run a routine.", owner);
            routine.Stop();
            return routine.Handle;
        }

        if (owner is not null)
        {
            if (!_owned.TryGetValue(owner, out var own)) _owned[owner] = own = [];
            own.Add(routine);
        }

        // Must follow the tracking above: the routine may end during this call, and Untrack has to
        // find it in the list then.
        Continue(routine);
        return routine.Handle;
    }

    public void Stop(RoutineHandle? handle)
    {
        if (handle is null) return;
        handle.Routine.Stop();
        Untrack(handle.Routine);
    }

    public void Stop(IEnumerator? steps, Component owner)
    {
        if (steps is null || !_owned.TryGetValue(owner, out var own)) return;
        foreach (var routine in own)
        {
            // Root is the enumerator given to Start, so one nested inside it does not match.
            if (!ReferenceEquals(routine.Root, steps)) continue;
            Stop(routine.Handle);
            // The loop has to end here, because Stop has just changed the list that it enumerates.
            return;
        }
    }

    public void StopAll(Component owner)
    {
        // Takes the list out first: disposing an enumerator can run code that starts or stops
        // routines of this owner, which would otherwise change the list during the loop.
        if (!_owned.Remove(owner, out var own)) return;
        foreach (var routine in own) routine.Stop();
        owner.Paused = null;
    }

    /// <summary>
    /// Requires that Paused is not null. Routines stopped during the pause give stale entries,
    /// which Wake skips.
    /// </summary>
    public void Resume(Component owner)
    {
        var paused = owner.Paused!;
        owner.Paused = null;
        foreach (var routine in paused) _nextFrame.Add(new Entry(routine, routine.Version));
    }

    /// <summary>Swaps the queues, so that routines that yield from now on resume in the next frame.</summary>
    public void BeginFrame() => (_thisFrame, _nextFrame) = (_nextFrame, _thisFrame);

    /// <summary>Resumes every routine that has become due since the last call.</summary>
    public void Run()
    {
        Collect(_scaled, Time.ExactSeconds);
        Collect(_real, Time.ExactRealSeconds);
        for (var i = 0; i < _conditions.Count;)
        {
            var (entry, condition, frame) = _conditions[i];
            // A condition queued in frame 5 is passed over while host.Frame is 5 and first tested
            // in frame 6.
            if (entry.IsStale || (frame < host.Frame && IsDone(entry, condition)))
            {
                // Checked again because the test itself can end the routine, as it does when it
                // throws.
                if (!entry.IsStale) _thisFrame.Add(entry);
                SwapRemove(_conditions, i);
            }
            else i++;
        }

        for (var i = 0; i < _operations.Count;)
        {
            if (!_operations[i].Entry.IsStale && !_operations[i].Operation.IsDone)
            {
                i++;
                continue;
            }

            // Stale entries are moved too; Wake drops them.
            _thisFrame.Add(_operations[i].Entry);
            SwapRemove(_operations, i);
        }

        _thisFrame.Sort(_byOrder);
        // Woken routines queue themselves in other lists, so _thisFrame does not change under this
        // loop.
        foreach (var entry in _thisFrame) Wake(entry);
        _thisFrame.Clear();
        WakeDependents();
    }

    /// <summary>
    /// Resumes routines waiting for the end of the frame. Those that wait for it again resume at the end of the next frame.
    /// </summary>
    public void RunEndOfFrame()
    {
        (_ending, _endOfFrame) = (_endOfFrame, _ending);
        foreach (var entry in _ending) Wake(entry);
        _ending.Clear();
        WakeDependents();
    }

    private static bool IsDone(Entry entry, Wait.ConditionWait condition)
    {
        // A disabled component's routines are paused, so their conditions are not evaluated.
        if (entry.Routine.Owner is { IsRunning: false }) return false;
        try
        {
            return condition.IsDone;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, entry.Routine.Owner);
            entry.Routine.Stop();
            return true;
        }
    }

    /// <summary>
    /// Fills the gap with the last element, which changes the order. The caller must look at the
    /// same index again, since another element may now be there.
    /// </summary>
    private static void SwapRemove<T>(List<T> list, int index)
    {
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
    }

    private void Collect(PriorityQueue<Entry, double> waiting, double now)
    {
        while (waiting.TryPeek(out var entry, out var due) && due <= now)
        {
            waiting.Dequeue();
            _thisFrame.Add(entry);
        }
    }

    private void Wake(Entry entry)
    {
        // A routine woken earlier in the same pass may have stopped this one.
        if (entry.IsStale) return;
        if (entry.Routine.Owner is { IsRunning: false } owner)
        {
            (owner.Paused ??= []).Add(entry.Routine);
            return;
        }

        Continue(entry.Routine);
    }

    /// <summary>Resumes routines that wait for another routine, in the same step in which that one finished.</summary>
    private void WakeDependents()
    {
        // Scans from the start after each wake, because the woken routine may change _routines or
        // release another. If C waits for B and B for A, the end of A wakes B, and if B then ends,
        // the next pass wakes C.
        for (var found = true; found;)
        {
            found = false;
            for (var i = 0; i < _routines.Count; i++)
            {
                var (entry, other) = _routines[i];
                if (!entry.IsStale && !other.IsDone) continue;
                SwapRemove(_routines, i);
                Wake(entry);
                found = true;
                break;
            }
        }
    }

    private void Continue(Routine routine)
    {
        while (routine.Advance(out var wait))
        {
            // Created after Advance, which has just raised Version; an entry made before it would
            // already be stale.
            var entry = new Entry(routine, routine.Version);
            switch (wait)
            {
                case Wait.EndOfFrameWait:
                    _endOfFrame.Add(entry);
                    return;
                // Kept out of the timed queues: at second 10 a zero wait would be due at 10, and a
                // routine started before Run would resume in the same frame.
                case Wait.TimeWait { Duration: <= 0 }:
                    _nextFrame.Add(entry);
                    return;
                case Wait.TimeWait { IsReal: false } time:
                    _scaled.Enqueue(entry, Time.ExactSeconds + time.Duration);
                    return;
                case Wait.TimeWait time:
                    _real.Enqueue(entry, Time.ExactRealSeconds + time.Duration);
                    return;
                case Wait.ConditionWait condition:
                    _conditions.Add((entry, condition, host.Frame));
                    return;
                case RoutineHandle { IsRunning: true } other:
                    _routines.Add((entry, other.Routine));
                    return;
                case Operation { IsDone: false } operation:
                    _operations.Add((entry, operation));
                    return;
                // What it waits for is already over, so the routine goes on at once.
                case RoutineHandle or Operation:
                    continue;
                default:
                    _nextFrame.Add(entry);
                    return;
            }
        }

        Untrack(routine);
    }

    private void Untrack(Routine routine)
    {
        if (routine.Owner is null || !_owned.TryGetValue(routine.Owner, out var own)) return;
        own.Remove(routine);
        // Drops the empty list so that the dictionary does not hold on to the component.
        if (own.Count == 0) _owned.Remove(routine.Owner);
    }
}

/*
 * Collects destruction requests and carries them out in Run: first the scheduled teardowns, then
 * the delayed requests that have come due, then the removal of everything marked. A delayed target
 * is not marked until its time has come.
 */
namespace Korvex.Engine;

/// <summary>Holds objects marked for destruction until the end of the frame.</summary>
internal sealed class DestructionQueue
{
    private readonly List<EngineObject> _marked = [];
    private readonly List<(EngineObject Target, double Due)> _delayed = [];
    private readonly Queue<Action> _teardowns = new();

    public void Schedule(Action teardown) => _teardowns.Enqueue(teardown);

    public void Mark(EngineObject target, float afterSeconds)
    {
        if (afterSeconds > 0)
        {
            // A delay of 2 requested at second 10 is due at 12 and handled by the first Run at or
            // after that time.
            _delayed.Add((target, Time.ExactSeconds + afterSeconds));
            return;
        }

        switch (target)
        {
            case SceneObject sceneObject: sceneObject.Mark(); break;
            case Component component: component.IsMarked = true; break;
        }

        _marked.Add(target);
    }

    /// <summary>Objects that hooks destroy meanwhile are removed in the same pass.</summary>
    public void Run()
    {
        while (_teardowns.TryDequeue(out var teardown)) teardown();
        for (var i = 0; i < _delayed.Count;)
        {
            var (target, due) = _delayed[i];
            if (due > Time.ExactSeconds)
            {
                i++;
                continue;
            }

            // The next entry moves into index i, so i advances only past entries that stay.
            _delayed.RemoveAt(i);
            if (!target.IsDestroyed) Mark(target, 0);
        }

        // Count is read again at each step, so targets that Mark appends during a removal are
        // reached before the list is cleared.
        for (var i = 0; i < _marked.Count; i++) _marked[i].Remove();
        _marked.Clear();
    }
}

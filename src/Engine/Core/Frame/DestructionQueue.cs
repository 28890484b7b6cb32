namespace Korvex.Engine;

/// <summary>What is marked for destruction, until the frame's last step removes it.</summary>
internal sealed class DestructionQueue
{
    private readonly List<EngineObject> _marked = [];
    private readonly List<(EngineObject Target, double Due)> _later = [];

    public void Mark(EngineObject target, float afterSeconds)
    {
        if (afterSeconds > 0)
        {
            _later.Add((target, Time.ExactSeconds + afterSeconds));
            return;
        }

        switch (target)
        {
            case SceneObject sceneObject: sceneObject.Mark(); break;
            case Component component: component.IsMarked = true; break;
        }

        _marked.Add(target);
    }

    /// <summary>Hooks may destroy further objects; those go in the same step.</summary>
    public void Run()
    {
        for (var i = 0; i < _later.Count;)
        {
            var (target, due) = _later[i];
            if (due > Time.ExactSeconds)
            {
                i++;
                continue;
            }

            _later.RemoveAt(i);
            if (!target.IsDestroyed) Mark(target, 0);
        }

        for (var i = 0; i < _marked.Count; i++) _marked[i].Remove();
        _marked.Clear();
    }
}

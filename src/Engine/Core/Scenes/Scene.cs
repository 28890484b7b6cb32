namespace Korvex.Engine;

/// <summary>A set of objects that is loaded and unloaded as one.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>In order, without those marked for destruction.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>True from the end of its load until its unload begins.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>True if new objects in this scene run their hooks immediately.</summary>
    internal bool IsAwake { get; set; }

    /// <summary>Activates a scene that was loaded without activation.</summary>
    public void Wake()
    {
        if (IsAwake || !IsLoaded) return;
        IsAwake = true;
        LifeCycle.Activate(Roots);
    }

    internal List<SceneObject> RootList => _roots;

    /// <summary>Destroys all objects. Objects that their hooks create meanwhile are never activated, so the loop terminates.</summary>
    internal void Clear()
    {
        IsLoaded = false;
        IsAwake = false;
        while (_roots.Count > 0) _roots[0].Remove();
    }

    internal void AddRoot(SceneObject root) => _roots.Add(root);

    public override string ToString() => Name;
}

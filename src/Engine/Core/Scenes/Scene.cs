namespace Korvex.Engine;

/// <summary>A set of objects that is loaded and unloaded as one.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>In order, without those marked for destruction.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>True from the moment its objects wake; false from the moment its unload begins.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>New objects in it wake at once.</summary>
    internal bool IsAwake { get; set; }

    /// <summary>Wakes a scene that was loaded asleep.</summary>
    public void Wake()
    {
        if (IsAwake || !IsLoaded) return;
        IsAwake = true;
        LifeCycle.Activate(Roots);
    }

    internal List<SceneObject> RootList => _roots;

    /// <summary>Removes all objects with their hooks. What these still make here never wakes, so that it comes to an end.</summary>
    internal void Clear()
    {
        IsLoaded = false;
        IsAwake = false;
        while (_roots.Count > 0) _roots[0].Remove();
    }

    internal void AddRoot(SceneObject root) => _roots.Add(root);

    public override string ToString() => Name;
}

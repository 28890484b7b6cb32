namespace Korvex.Engine;

/// <summary>Loads, unloads and lists scenes: the short way to the running host's scene list.</summary>
public static class Scenes
{
    private static SceneList Current => EngineHost.Current.Scenes;

    /// <summary>Loaded scenes in load order; the persistent one is not among them.</summary>
    public static IReadOnlyList<Scene> All => Current.All;

    public static Scene Active
    {
        get => Current.Active;
        set => Current.Active = value;
    }

    /// <summary>Objects here outlive every load.</summary>
    public static Scene Persistent => Current.Persistent;

    /// <summary>
    /// Reads what a scene needs whenever the program only waits for an answer from outside, so that its load is short when it
    /// comes.
    /// </summary>
    public static void Prepare(string name) => Current.Prepare(name);

    /// <summary>Null, with an error line, when there is no such scene.</summary>
    public static SceneOperation? Load(string name, SceneMode mode) => Current.Load(name, mode);

    public static SceneOperation? Load(int buildIndex, SceneMode mode) => Current.Load(buildIndex, mode);

    public static SceneOperation? Unload(Scene scene) => Current.Unload(scene);

    /// <summary>The newest one of that name. While it is still loading it goes as soon as it arrives.</summary>
    public static SceneOperation? Unload(string name) => Current.Unload(name);

    /// <summary>The newest loaded scene of that name, else null.</summary>
    public static Scene? ByName(string name) => Current.ByName(name);

    public static void Move(SceneObject root, Scene to) => root.MoveTo(to);

    /// <summary>Detaches the object and keeps it, with its children, through every scene load.</summary>
    public static void Keep(SceneObject target) => target.MoveTo(Current.Persistent);
}

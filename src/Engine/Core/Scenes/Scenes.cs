namespace Korvex.Engine;

/// <summary>Loads, unloads and lists scenes: a static facade over the running host's scene list.</summary>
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

    /// <summary>The scene whose objects survive every scene load.</summary>
    public static Scene Persistent => Current.Persistent;

    /// <summary>Preloads a scene's assets while the program is waiting for external work, so that the later load is short.</summary>
    public static void Prepare(string name) => Current.Prepare(name);

    /// <summary>Logs an error and returns null if there is no such scene.</summary>
    public static SceneOperation? Load(string name, SceneMode mode) => Current.Load(name, mode);

    public static SceneOperation? Load(int buildIndex, SceneMode mode) => Current.Load(buildIndex, mode);

    public static SceneOperation? Unload(Scene scene) => Current.Unload(scene);

    /// <summary>Unloads the newest scene of that name. If it is still loading, it is unloaded as soon as the load completes.</summary>
    public static SceneOperation? Unload(string name) => Current.Unload(name);

    /// <summary>
    /// Calls <paramref name="teardown"/> after this frame's last hook and routine, then unloads every scene. Neither their objects
    /// nor those that the teardown destroys get another update, so it may dispose whatever they depend on. For the same reason
    /// scenes that are still loading are dropped, and their operations never complete.
    /// </summary>
    public static Task UnloadAll(Action teardown) => Current.UnloadAll(teardown);

    /// <summary>The newest loaded scene of that name, else null.</summary>
    public static Scene? ByName(string name) => Current.ByName(name);

    public static void Move(SceneObject root, Scene to) => root.MoveTo(to);

    /// <summary>Moves the object and its children to the persistent scene, so that they survive scene loads.</summary>
    public static void Keep(SceneObject target) => target.MoveTo(Current.Persistent);
}

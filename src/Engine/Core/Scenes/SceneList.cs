namespace Korvex.Engine;

/// <summary>The scenes of one host. Loads always complete in a later frame, never inside the call.</summary>
public sealed class SceneList
{
    private static readonly TimeSpan _preloadBudget = TimeSpan.FromMilliseconds(20);

    private readonly EngineHost _host;
    private readonly List<Scene> _scenes = [];
    private readonly List<Pending> _loading = [];
    private readonly List<Pending> _unloading = [];
    private readonly Queue<string> _preparing = [];

    internal SceneList(EngineHost host, ISceneSource source)
    {
        _host = host;
        Source = source;
        Persistent = new Scene("Persistent") { IsAwake = true, IsLoaded = true };
        Active = Persistent;
    }

    public ISceneSource Source { get; }

    public IReadOnlyList<Scene> All => _scenes;

    public Scene Persistent { get; }

    /// <summary>The scene that receives new objects; the persistent scene until the first one is loaded.</summary>
    public Scene Active { get; internal set; }

    /// <summary>Delays every load by this many frames, so that tests can cover both fast and slow loads.</summary>
    public int LoadDelay { get; set; }

    /// <summary>Raised after an unload, so that unreferenced assets can be released.</summary>
    public event Action? Unloaded;

    /// <summary>True while a scene load is pending.</summary>
    public bool IsLoading => _loading.Count > 0;

    internal SceneOperation? Load(int buildIndex, SceneMode mode)
    {
        if (buildIndex >= 0 && buildIndex < Source.BuildOrder.Count) return Load(Source.BuildOrder[buildIndex], mode);
        EngineLog.Error($"There is no scene with build index {buildIndex}.");
        return null;
    }

    internal SceneOperation? Load(string name, SceneMode mode, bool activateOnLoad = true, int priority = 100)
    {
        if (!Source.Has(name))
        {
            EngineLog.Error($"There is no scene named '{name}'.");
            return null;
        }

        var pending = new Pending(name, mode, new SceneOperation { Scene = new Scene(name) }, _host.Frame + 1 + LoadDelay)
        {
            ActivateOnLoad = activateOnLoad,
            Priority = priority,
        };
        var at = _loading.Count;
        while (at > 0 && _loading[at - 1].Priority < priority) at--;
        _loading.Insert(at, pending);
        return pending.Operation;
    }

    internal void Prepare(string name)
    {
        if (!Source.Has(name)) return;
        _preparing.Enqueue(name);
        Source.Prefetch(name);
    }

    internal SceneOperation? Unload(string name)
    {
        for (var i = _loading.Count - 1; i >= 0; i--)
            if (_loading[i].Name == name && !_loading[i].UnloadWhenLoaded) return Unload(_loading[i].Operation.Scene!);
        if (ByName(name) is { } scene) return Unload(scene);
        EngineLog.Error($"No scene named '{name}' is loaded.");
        return null;
    }

    internal SceneOperation? Unload(Scene scene)
    {
        var operation = new SceneOperation { Scene = scene };
        foreach (var loading in _loading)
        {
            if (!ReferenceEquals(loading.Operation.Scene, scene)) continue;
            loading.UnloadWhenLoaded = true;
            loading.UnloadOperation = operation;
            return operation;
        }

        if (!scene.IsLoaded || ReferenceEquals(scene, Persistent))
        {
            EngineLog.Error($"Scene '{scene.Name}' is not loaded and cannot be unloaded.");
            return null;
        }

        BeginUnload(scene, operation);
        return operation;
    }

    internal Task UnloadAll(Action teardown)
    {
        var done = new TaskCompletionSource();
        _host.Destruction.Schedule(() =>
        {
            Listeners.Call(teardown);
            _loading.Clear();
            foreach (var scene in _scenes)
                if (scene.IsLoaded) BeginUnload(scene, new SceneOperation { Scene = scene });
            done.SetResult();
        });
        return done.Task;
    }

    internal Scene? ByName(string name)
    {
        for (var i = _scenes.Count - 1; i >= 0; i--)
            if (_scenes[i].Name == name && _scenes[i].IsLoaded) return _scenes[i];
        return null;
    }

    /// <summary>
    /// Runs once per frame. For each finished load: builds the objects, runs their hooks, then raises the completion event.
    /// </summary>
    internal void CompleteLoads()
    {
        if (_loading.Count == 0 && ExternalWork.IsPending && _preparing.TryPeek(out var next) && IsPrepared(next, _preloadBudget)) _preparing.Dequeue();
        for (var i = 0; i < _loading.Count;)
        {
            var pending = _loading[i];
            if (pending.DueFrame > _host.Frame || !IsPrepared(pending.Name, _host.LoadingBudget))
            {
                i++;
                continue;
            }

            _loading.RemoveAt(i);
            FinishLoad(pending);
        }
    }

    /// <summary>Runs at the end of the frame and destroys the objects of unloading scenes.</summary>
    internal void CompleteUnloads()
    {
        for (var i = 0; i < _unloading.Count; i++)
        {
            var (scene, operation) = (_unloading[i].Operation.Scene!, _unloading[i].Operation);
            scene.Clear();
            _scenes.Remove(scene);
            operation.Succeed();
        }

        if (_unloading.Count == 0) return;
        _unloading.Clear();
        Unloaded?.Invoke();
    }

    /// <summary>I/O errors are ignored here: they recur when the scene is built, and are reported then.</summary>
    private bool IsPrepared(string name, TimeSpan budget)
    {
        try
        {
            return Source.Prepare(name, budget);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    private void FinishLoad(Pending pending)
    {
        var scene = pending.Operation.Scene!;
        try
        {
            Source.Build(pending.Name, new SceneAssembly(scene));
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            scene.Clear();
            pending.Operation.Fail($"Scene '{pending.Name}' could not be built: {exception.Message}");
            pending.UnloadOperation?.Succeed();
            return;
        }

        if (pending.Mode == SceneMode.Single) Clear();
        _scenes.Add(scene);
        scene.IsLoaded = true;
        if (pending.Mode == SceneMode.Single || ReferenceEquals(Active, Persistent)) Active = scene;
        Time.SceneLoaded();
        if (pending.ActivateOnLoad) scene.Wake();
        pending.Operation.Succeed();
        if (pending.UnloadWhenLoaded && scene.IsLoaded) BeginUnload(scene, pending.UnloadOperation!);
    }

    /// <summary>Destroys the old scenes before the new one is activated, so that its hooks cannot find their objects.</summary>
    private void Clear()
    {
        foreach (var old in _scenes.ToArray())
        {
            if (old.IsLoaded) BeginUnload(old, new SceneOperation { Scene = old });
            old.Clear();
        }
    }

    private void BeginUnload(Scene scene, SceneOperation operation)
    {
        scene.IsLoaded = false;
        if (ReferenceEquals(Active, scene))
        {
            Active = Persistent;
            for (var i = _scenes.Count - 1; i >= 0; i--)
                if (_scenes[i].IsLoaded) Active = _scenes[i];
        }

        _unloading.Add(new Pending(scene.Name, SceneMode.Additive, operation, 0));
    }

    private sealed class Pending(string name, SceneMode mode, SceneOperation operation, long dueFrame)
    {
        public string Name => name;

        public SceneMode Mode => mode;

        public SceneOperation Operation => operation;

        public long DueFrame => dueFrame;

        public bool ActivateOnLoad { get; init; }

        public int Priority { get; init; }

        public bool UnloadWhenLoaded { get; set; }

        public SceneOperation? UnloadOperation { get; set; }
    }
}

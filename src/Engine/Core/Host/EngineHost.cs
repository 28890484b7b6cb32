using System.Collections.Concurrent;
using System.Globalization;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Graphics;

namespace Korvex.Engine;

/// <summary>
/// Runs the game frame by frame, windowed or headless: the window loop and the tests call the same <see cref="Step"/>. Only one
/// host can exist at a time.
/// </summary>
public sealed class EngineHost : IDisposable
{
    private static EngineHost? _current;

    private readonly AssetSystem _assets;
    private readonly List<Action>[] _steps;
    private readonly ConcurrentQueue<Action> _disposeActions = new();
    private readonly SynchronizationContext? _previousContext;
    private bool _isDisposed;

    public EngineHost(EngineServices services)
    {
        if (_current is not null) throw new InvalidOperationException("Another host is still running.");
        _current = this;
        // Format and parse the same way on every machine; only localization uses the player's culture.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        // Load all assemblies now: a type looked up before its assembly is loaded would be cached as unknown.
        _ = TypeRegistry.Assemblies;
        Services = services;
        _steps = new List<Action>[Enum.GetValues<FrameStep>().Length];
        for (var i = 0; i < _steps.Length; i++) _steps[i] = [];
        Clock = new HostClock(services.StartTime, services.TimeZone);
        Routines = new RoutineScheduler(this);
        _previousContext = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(MainThread);
        AssetStore = new AssetStore(services.Catalogue);
        Scenes = new SceneList(this, services.Scenes ?? new ContentScenes(AssetStore));
        _assets = new AssetSystem(this, AssetStore);
        if (services.Flavour == BuildFlavour.Maker) AssetWriter = new AssetWriter(AssetStore);
        AddStep(FrameStep.Completions, _assets.CompleteLoads);
        EngineSubsystems.AddTo(this);
    }

    public static EngineHost Current => _current ?? throw new InvalidOperationException("No engine host is running.");

    public static bool IsRunning => _current is not null;

    /// <summary>Null if no host is running. For code on other threads, which may outlive the host.</summary>
    public static EngineHost? Running => _current;

    public EngineServices Services { get; }

    /// <summary>Counts from 1; 0 before the first step.</summary>
    public long Frame { get; private set; }

    public MainThread MainThread { get; } = new();

    /// <summary>The window's graphics backend, once there is a window.</summary>
    public IGraphics Graphics { get; set; } = new NoGraphics();

    /// <summary>The real length of the frame that the window has just shown, 0 if it kept its image; null without a window.</summary>
    public float? DrawnFrameSeconds { get; set; }

    public SceneList Scenes { get; }

    public IAssetSystem Assets => _assets;

    /// <summary>Writes assets; null except in the Maker flavour.</summary>
    public AssetWriter? AssetWriter { get; }

    internal AssetStore AssetStore { get; }

    internal TimeSpan LoadingBudget => _assets.Budget;

    /// <summary>True once shutdown has begun; singleton components are no longer created.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>True once the game has asked to quit; the window loop then exits.</summary>
    public bool QuitRequested { get; private set; }

    /// <summary>Returns false to keep the window open when the user closes it. Termination signals bypass it.</summary>
    public Func<bool>? CanClose { get; set; }

    internal HostClock Clock { get; }

    internal RoutineScheduler Routines { get; }

    internal UpdateLists Updates { get; } = new();

    internal DestructionQueue Destruction { get; } = new();

    /// <summary>Appends a callback to a phase of the frame.</summary>
    public void AddStep(FrameStep step, Action work) => _steps[(int)step].Add(work);

    /// <summary>Starts loading the first scene.</summary>
    public void Start() => Scenes.Load(0, SceneMode.Single);

    /// <summary>
    /// Corrects the date and time. Frame lengths are capped, so without this the clock would fall behind after every long frame
    /// and every time the machine sleeps.
    /// </summary>
    public void SyncWallClock(DateTimeOffset now) => Clock.SyncWallClock(now);

    /// <summary>Runs one frame.</summary>
    public void Step(float seconds)
    {
        Frame++;
        var fixedSteps = Clock.Advance(seconds);
        Routines.BeginFrame();
        Run(FrameStep.Pointer);
        Run(FrameStep.Touch);
        Clock.FireTimers();
        MainThread.Pump();
        Scenes.CompleteLoads();
        Run(FrameStep.Completions);
        Updates.RunStarts();
        for (var i = 0; i < fixedSteps; i++) Updates.RunFixedSteps();
        Updates.RunUpdates();
        Routines.Run();
        Run(FrameStep.Animation);
        Run(FrameStep.Entities);
        Updates.RunStarts();
        Updates.RunLateUpdates();
        MainThread.Pump();
        Updates.RunStarts();
        Run(FrameStep.Layout);
        Run(FrameStep.Meshes);
        Run(FrameStep.Cameras);
        Run(FrameStep.Draw);
        Routines.RunEndOfFrame();
        Destruction.Run();
        Scenes.CompleteUnloads();
        Run(FrameStep.End);
    }

    /// <summary>Called when the user closes the window. Quits unless <see cref="CanClose"/> refuses.</summary>
    public void RequestClose()
    {
        if (CanClose?.Invoke() ?? true) RequestQuit();
    }

    /// <summary>Asks the main loop to shut down normally.</summary>
    public void RequestQuit() => QuitRequested = true;

    /// <summary>Sends the quitting hook to every component, then destroys all scenes.</summary>
    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        foreach (var component in Find.All<Component>(includePersistent: true))
            if (component is { IsAwake: true, IsDestroyed: false }) component.Notify(Hooks.Quitting);
        Destruction.Run();
        foreach (var scene in Scenes.All.ToArray()) scene.Clear();
        Scenes.Persistent.Clear();
        Run(FrameStep.End);
    }

    public void Dispose()
    {
        if (_isDisposed) return;
        _isDisposed = true;
        Quit();
        SynchronizationContext.SetSynchronizationContext(_previousContext);
        _current = null;
        while (_disposeActions.TryDequeue(out var action)) action();
        MainThread.Close();
    }

    /// <summary>Thread-safe.</summary>
    internal void WhenDisposed(Action action) => _disposeActions.Enqueue(action);

    private void Run(FrameStep step)
    {
        var work = _steps[(int)step];
        for (var i = 0; i < work.Count; i++)
        {
            try
            {
                work[i]();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}

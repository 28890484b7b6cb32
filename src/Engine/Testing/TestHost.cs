using System.Diagnostics;
using System.Globalization;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Devices;

namespace Korvex.Engine.Testing;

/// <summary>A headless host for tests. It runs a scene from the test or from the game frame by frame, with scripted input.</summary>
public sealed class TestHost : IDisposable
{
    private const float MaxFrameSeconds = 5;

    /// <summary>Decoding the game's content would be most of the work of a short test.</summary>
    private static readonly DecodedFiles _decoded = new();

    /// <summary>Set this environment variable to find tests that act before a response can be there. See docs/development.md.</summary>
    private static readonly bool _awaitsResponses = Environment.GetEnvironmentVariable("TESTS_AWAIT_RESPONSES") == "1";

    /// <summary>Set this environment variable to find tests that depend on the time of day. See docs/development.md.</summary>
    private static readonly DateTimeOffset _startTime = DateTimeOffset.Parse(
        Environment.GetEnvironmentVariable("TESTS_START_TIME") ?? "2026-05-04T09:32Z", CultureInfo.InvariantCulture);

    private static readonly TimeSpan _longestResponse = TimeSpan.FromSeconds(1);

    private readonly DirectoryInfo _dataFolder = Directory.CreateTempSubdirectory("player-");
    private bool _hasDelayedResponse;

    public TestHost(Action<SceneAssembly>? firstScene = null, CodeScenes? scenes = null, Func<EngineServices, EngineServices>? change = null,
        string? opens = null)
    {
        LatestLog = Log;
        scenes ??= new CodeScenes().Add("First", firstScene ?? (_ => { }));
        var services = new EngineServices(BuildFlavour.Development, new DeviceProfile(), new DataFolders(_dataFolder.FullName, _dataFolder.FullName),
            new MemoryPreferences(), Input, new MemoryClipboard(), new TextEntries(), Log)
        { Scenes = scenes, StartTime = _startTime };
        Host = new EngineHost(change?.Invoke(services) ?? services);
        if (_awaitsResponses) Host.AddStep(FrameStep.End, AwaitResponses);
        if (opens is null) Host.Start();
        else Scenes.Load(opens, SceneMode.Single);
        Run();
    }

    /// <summary>Starts the whole game from its first scene, using the checkout's content.</summary>
    /// <param name="problems">Collects content errors instead of logging them.</param>
    /// <param name="loadDelay">Delays every later load by this many frames.</param>
    /// <param name="content">A content folder to use in place of the checkout's.</param>
    /// <param name="flavour">The build flavour to run.</param>
    /// <param name="data">A data folder to use in place of a temporary one.</param>
    /// <param name="startTime">The clock's initial time; by default the same for all tests.</param>
    /// <param name="keepsFiles">False frees decoded files like the real program, which measures memory.</param>
    public static TestHost OfGame(
        ContentProblems? problems = null, int loadDelay = 0, string? content = null, BuildFlavour flavour = BuildFlavour.Development,
        string? data = null, DateTimeOffset? startTime = null, bool keepsFiles = true)
    {
        var test = Open(null, problems, content, flavour, data, startTime, keepsFiles);
        test.Host.Scenes.LoadDelay = loadDelay;
        return test;
    }

    /// <summary>Opens a scene of the checkout's own content, as the development program does.</summary>
    public static TestHost OfContent(string scene, ContentProblems? problems = null) => Open(scene, problems);

    public EngineHost Host { get; }

    public RecordingLog Log { get; } = new();

    /// <summary>The log of the last host that was created, for reporting a test that has already disposed it.</summary>
    public static RecordingLog? LatestLog { get; set; }

    public ScriptedInput Input { get; } = new();

    /// <summary>Drives and inspects the UI as a player would.</summary>
    public IUiDriver Ui => field ??= new UiDriver(Host, Input);

    /// <summary>
    /// True while work outside the main thread may still have an effect. A finished request no longer counts as external work, but its
    /// result may still be on its way to the main thread, which takes long when all processors are busy.
    /// </summary>
    private static bool IsWorkPending
    {
        get
        {
            if (ExternalWork.IsPending || ThreadPool.PendingWorkItemCount > 0) return true;
            ThreadPool.GetMaxThreads(out var most, out _);
            ThreadPool.GetAvailableThreads(out var free, out _);
            return most - free > (Thread.CurrentThread.IsThreadPoolThread ? 1 : 0);
        }
    }

    public void Run(int frames = 1, float seconds = 0.02f)
    {
        for (var i = 0; i < frames; i++) Host.Step(seconds);
    }

    /// <summary>
    /// Runs frames until the condition holds. Game time is fast-forwarded, except while other threads are at work: it then follows
    /// the real clock, so that timeouts do not fire early.
    /// </summary>
    public void RunUntil(Func<bool> condition, float limit = 60, float seconds = 0.02f)
    {
        var clock = Stopwatch.StartNew();
        var end = Time.ExactRealSeconds + limit;
        var cpuStart = Environment.CpuUsage.TotalTime;
        while (!condition())
        {
            // Wall time alone would fail a healthy test on a machine that is busy with other work.
            var isHung = clock.Elapsed.TotalSeconds > limit + MaxFrameSeconds && (Environment.CpuUsage.TotalTime - cpuStart).TotalSeconds > limit;
            if (Time.ExactRealSeconds > end || isHung)
                throw new TimeoutException($"The condition was not met within {limit} seconds.");
            var isWaiting = IsWorkPending;
            var began = clock.Elapsed.TotalSeconds;
            // Yield to the threads that do the external work.
            Thread.Sleep(isWaiting ? 1 : 0);
            Host.Step(isWaiting ? Math.Min(seconds, (float)(clock.Elapsed.TotalSeconds - began)) : seconds);
        }
    }

    /// <summary>Runs frames until the task completes, and rethrows its exception.</summary>
    public void Await(Task work)
    {
        RunUntil(() => work.IsCompleted);
        work.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Await(Task)"/>
    public T Await<T>(Task<T> work)
    {
        Await((Task)work);
        return work.Result;
    }

    /// <summary>Runs frames until the asset has loaded; null if loading fails.</summary>
    public T? Load<T>(string address) where T : class
    {
        var load = Host.Assets.Load<T>(address);
        RunUntil(() => load.IsDone);
        return load.Result;
    }

    public void Dispose()
    {
        Host.Dispose();
        ExternalWork.Reset();
        _dataFolder.Delete(true);
    }

    /// <summary>Ends the frame only when every request of it has its response, except for those that a test delays.</summary>
    private void AwaitResponses()
    {
        if (!IsWorkPending) _hasDelayedResponse = false;
        else if (!_hasDelayedResponse) _hasDelayedResponse = !SpinWait.SpinUntil(static () => !IsWorkPending, _longestResponse);
    }

    private static TestHost Open(
        string? scene, ContentProblems? problems, string? content = null, BuildFlavour flavour = BuildFlavour.Development, string? data = null,
        DateTimeOffset? startTime = null, bool keepsFiles = true)
    {
        content ??= DataFolders.FindContent();
        return new TestHost(opens: scene, change: s => s with
        {
            Flavour = flavour,
            StartTime = startTime ?? s.StartTime,
            Scenes = null,
            Catalogue = ContentCatalogue.Read(content, problems, keepsFiles ? _decoded : null),
            Folders = new DataFolders(data ?? s.Folders.Persistent, content),
        });
    }

    /// <summary>Records all log lines for assertions.</summary>
    public sealed class RecordingLog : IEngineLog
    {
        private readonly List<(LogKind Kind, string Text)> _lines = [];

        /// <summary>A snapshot, because worker threads may log while a test reads.</summary>
        public IReadOnlyList<(LogKind Kind, string Text)> Lines
        {
            get
            {
                lock (_lines) return [.. _lines];
            }
        }

        public IEnumerable<string> Errors =>
            Lines.Where(static l => l.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception).Select(static l => l.Text);

        public void Write(LogKind kind, string message)
        {
            lock (_lines) _lines.Add((kind, message));
        }

        /// <summary>Returns the lines so far and forgets them, so that a long run does not accumulate them.</summary>
        public List<(LogKind Kind, string Text)> Drain()
        {
            lock (_lines)
            {
                List<(LogKind, string)> lines = [.. _lines];
                _lines.Clear();
                return lines;
            }
        }
    }
}

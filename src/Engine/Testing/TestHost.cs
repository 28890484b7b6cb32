using System.Diagnostics;
using Korvex.Engine.Content;
using Korvex.Engine.Devices;

namespace Korvex.Engine.Testing;

/// <summary>A host without a window, for tests: a scene written in the test or the game's own, a scripted player, frame by frame.</summary>
public sealed class TestHost : IDisposable
{
    private const float LongestFrame = 5;

    private readonly DirectoryInfo _saved = Directory.CreateTempSubdirectory("player-");

    public TestHost(Action<SceneAssembly>? firstScene = null, CodeScenes? scenes = null, Func<EngineServices, EngineServices>? change = null,
        string? opens = null)
    {
        scenes ??= new CodeScenes().Add("First", firstScene ?? (_ => { }));
        var services = new EngineServices(BuildFlavour.Development, new DeviceProfile(), new DataFolders(_saved.FullName, _saved.FullName),
            new MemoryPreferences(), Input, new MemoryClipboard(), new TextEntries(), Log) { Scenes = scenes };
        Host = new EngineHost(change?.Invoke(services) ?? services);
        if (opens is null) Host.Start();
        else Scenes.Load(opens, SceneMode.Single);
        Run();
    }

    /// <summary>The whole game on the checkout's own content, from its first scene on.</summary>
    /// <param name="problems">Collects the faults of the content instead of the log.</param>
    /// <param name="loadDelay">Frames by which every later load is late.</param>
    /// <param name="content">A content folder to use in place of the checkout's.</param>
    /// <param name="flavour">Which of the three programs it is.</param>
    public static TestHost OfGame(
        ContentProblems? problems = null, int loadDelay = 0, string? content = null, BuildFlavour flavour = BuildFlavour.Development)
    {
        var test = Open(null, problems, content, flavour);
        test.Host.Scenes.LoadDelay = loadDelay;
        return test;
    }

    /// <summary>Opens a scene of the checkout's own content, as the development program does.</summary>
    public static TestHost OfContent(string scene, ContentProblems? problems = null) => Open(scene, problems);

    public EngineHost Host { get; }

    public RecordingLog Log { get; } = new();

    public ScriptedInput Input { get; } = new();

    /// <summary>The player's hand and eye.</summary>
    public IUiDriver Ui => field ??= new UiDriver(Host, Input);

    public void Run(int frames = 1, float seconds = 0.02f)
    {
        for (var i = 0; i < frames; i++) Host.Step(seconds);
    }

    /// <summary>
    /// Runs frames until the condition holds. Game time skips ahead, but never past the real clock while an answer from
    /// outside is due, or a time limit would strike before the answer had a chance.
    /// </summary>
    public void RunUntil(Func<bool> condition, float limit = 60, float seconds = 0.02f)
    {
        var clock = Stopwatch.StartNew();
        var end = Time.ExactRealSeconds + limit;
        while (!condition())
        {
            if (Time.ExactRealSeconds > end || clock.Elapsed.TotalSeconds > limit + LongestFrame)
                throw new TimeoutException($"It has not happened in {limit} seconds.");
            var waits = OutsideWork.IsOpen;
            var began = clock.Elapsed.TotalSeconds;
            // Answers come from other threads, which need a turn.
            Thread.Sleep(waits ? 1 : 0);
            Host.Step(waits ? Math.Min(seconds, (float)(clock.Elapsed.TotalSeconds - began)) : seconds);
        }
    }

    /// <summary>Runs frames until the work is over, and hands on its failure.</summary>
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

    /// <summary>Runs frames until the asset is there; null when it cannot be loaded.</summary>
    public T? Load<T>(string address) where T : class
    {
        var load = Host.Assets.Load<T>(address);
        RunUntil(() => load.IsDone);
        return load.Result;
    }

    public void Dispose()
    {
        Host.Dispose();
        _saved.Delete(true);
    }

    private static TestHost Open(string? scene, ContentProblems? problems, string? content = null, BuildFlavour flavour = BuildFlavour.Development)
    {
        content ??= DataFolders.FindContent();
        return new TestHost(opens: scene, change: s => s with
        {
            Flavour = flavour,
            Scenes = null,
            Catalogue = ContentCatalogue.Read(content, problems),
            Folders = s.Folders with { Content = content },
        });
    }

    /// <summary>Keeps every line for the test to read.</summary>
    public sealed class RecordingLog : IEngineLog
    {
        private readonly List<(LogKind Kind, string Text)> _lines = [];

        public IReadOnlyList<(LogKind Kind, string Text)> Lines => _lines;

        public IEnumerable<string> Errors =>
            Lines.Where(static l => l.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception).Select(static l => l.Text);

        public void Write(LogKind kind, string message)
        {
            lock (_lines) _lines.Add((kind, message));
        }
    }
}

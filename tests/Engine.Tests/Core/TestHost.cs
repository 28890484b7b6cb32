/*
 * Gives the tests a complete engine host without a window, using in-memory or empty services in
 * place of real devices. The constructor starts the host and runs one frame, so the first scene is
 * in place when a test begins, and time then moves only when a test steps the host. What the
 * engine logs is kept in Log for assertions.
 */
using Korvex.Engine.Input;

namespace Korvex.Engine.Tests;

/// <summary>A host without a window that runs a scene written in the test.</summary>
public sealed class TestHost : IDisposable
{
    /// <summary>
    /// The argument scenes takes precedence over firstScene, and change can replace services before
    /// the host receives them.
    /// </summary>
    public TestHost(Action<SceneAssembly>? firstScene = null, CodeScenes? scenes = null, Func<EngineServices, EngineServices>? change = null)
    {
        scenes ??= new CodeScenes().Add("First", firstScene ?? (_ => { }));
        var services = new EngineServices(BuildFlavour.Development, new DeviceProfile(), new DataFolders(Path.GetTempPath(), Path.GetTempPath()),
            new MemoryPreferences(), new NoInput(), new MemoryClipboard(), new NoTextEntry(), Log) { Scenes = scenes };
        Host = new EngineHost(change?.Invoke(services) ?? services);
        Host.Start();
        Run();
    }

    public EngineHost Host { get; }

    /// <summary>
    /// Initialised before the constructor body runs, which passes it on to the services.
    /// </summary>
    public RecordingLog Log { get; } = new();

    public void Run(int frames = 1, float seconds = 0.02f)
    {
        // Each step advances the clock by the given seconds, however long it really takes.
        for (var i = 0; i < frames; i++) Host.Step(seconds);
    }

    public void Dispose() => Host.Dispose();

    /// <summary>Keeps every line for the test to read.</summary>
    public sealed class RecordingLog : IEngineLog
    {
        private readonly List<(LogKind Kind, string Text)> _lines = [];

        public IReadOnlyList<(LogKind Kind, string Text)> Lines => _lines;

        public void Write(LogKind kind, string message)
        {
            // List is not safe for concurrent additions, and log lines may be written from several
            // threads.
            lock (_lines) _lines.Add((kind, message));
        }
    }

    private sealed class NoInput : IInputSource
    {
        public void Read(InputState state)
        {
        }
    }

    private sealed class NoTextEntry : ITextEntry
    {
        public TextEntrySession Open(TextEntryOptions options) => new(options);
    }
}

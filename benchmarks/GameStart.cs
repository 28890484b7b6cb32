using System.Diagnostics;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Devices;
using Korvex.Engine.Testing;
using Korvex.LocalServices;
using Korvex.Testing.Game;
using Korvex.Vantor.System;
using Korvex.Vantor.System.Bootstraps;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Benchmarks;

/// <summary>
/// Time from process start to the main menu, without window or graphics driver. Budget: 1.5 s on the second start, so run it twice
/// with the same folder. JIT compilation would be half of it, so measure a published build: dotnet publish benchmarks -c Release -o
/// FOLDER, then FOLDER/Benchmarks start DATA CONTENT.
/// </summary>
internal static class GameStart
{
    private static readonly Process _process = Process.GetCurrentProcess();

    private static double Now => (DateTime.Now - _process.StartTime).TotalMilliseconds;

    public static void Run(string data, string content, bool showsSteps)
    {
        Print("the runtime");
        var folders = new DataFolders(data, content);
        StartupProfile.Begin(folders);
        var starting = LocalServicesHost.StartAsync(new LocalServicesOptions(folders.InPersistent("services"), content, false, TimeProvider.System)
        {
            MetricsPort = 0,
        });
        var log = new StepLog(showsSteps);
        var device = new DeviceProfile();
        Installation.Identify(device, folders);
        var services = new EngineServices(BuildFlavour.Release, device, folders, new FilePreferences(folders.InPersistent("preferences.json")),
            new ScriptedInput(), new MemoryClipboard(), new TextEntries(), log)
        { Catalogue = ContentCatalogue.Read(content) };
        Print("the catalogue");
        using var engine = new EngineHost(services);
        Environment.UseServices(FindSettings());

        // A returning player's first screen. On this empty account the game itself would open the practice challenge.
        StartSettings.SkipsTutorial = true;
        engine.Start();
        var last = Stopwatch.GetTimestamp();
        PlayUntil(static () => Scenes.ByName("GameStartup") is not null);
        Print("the start-up screen");
        PlayUntil(() => log.IsAreaLoaded);
        Print("the main menu");
        Console.WriteLine($"{_process.TotalProcessorTime.TotalMilliseconds,6:0} ms of total CPU time");
        engine.Dispose();
        starting.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();

        async Task<ServiceSettings> FindSettings()
        {
            var local = (await starting.ConfigureAwait(false)).Settings.Values;
            Print("the local services, beside the rest");
            LegalDocuments.Accept(folders, starting.Result);
            return ServiceSettingsFile.Read(folders).Over(local);
        }

        void PlayUntil(Func<bool> condition)
        {
            while (!condition())
            {
                var now = Stopwatch.GetTimestamp();
                engine.Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
                last = now;
            }
        }
    }

    private static void Print(string what) => Console.WriteLine($"{Now,6:0} ms: {what}");

    /// <summary>Stamps the loading steps' log lines with wall-clock time; the game clock does not advance within a frame.</summary>
    private sealed class StepLog(bool showsSteps) : IEngineLog
    {
        public bool IsAreaLoaded { get; private set; }

        public void Write(LogKind kind, string message)
        {
            IsAreaLoaded |= message.Contains("Finished loading context for") && !message.Contains("TutorialFork");
            var isStep = showsSteps && message.Contains(" loading step '") && !message.Contains(" took ");
            if (isStep || kind is LogKind.Error or LogKind.Exception) Print(message);
        }
    }
}

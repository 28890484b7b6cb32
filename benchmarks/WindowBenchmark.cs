using System.Diagnostics;
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.LocalServices;
using Korvex.Vantor.Startup;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Benchmarks;

/// <summary>
/// Plays the release flavour of the game in a real window with scripted input, and prints frame times, latencies, processor use
/// and memory. Run it through benchmarks/window.
/// </summary>
internal sealed class WindowBenchmark(DesktopHost window, EngineHost engine, ScriptedInput input, string? pictures)
{
    private const double PhaseSeconds = 3;
    private const double TimeoutSeconds = 60;

    private static readonly Process _process = Process.GetCurrentProcess();

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly List<double> _frames = [];
    private (double Milliseconds, string Phase) _longest;
    private string? _phase;
    private double _frameStart;
    private double _workEnd;

    private double Now => _clock.Elapsed.TotalSeconds;

    private Vector2 Middle => window.Device.ScreenSize / 2;

    /// <param name="pictures">A folder for a screenshot of each phase; taking them distorts the figures.</param>
    public static void Run(string? pictures)
    {
        var data = Directory.CreateTempSubdirectory("vantor-benchmark");
        var folders = new DataFolders(data.FullName, DataFolders.FindContent());
        var backend = LocalServicesHost.StartAsync(new LocalServicesOptions(folders.InPersistent("services"), folders.Content, false, TimeProvider.System));
        var catalogue = Task.Run(() => ContentCatalogue.Read(folders.Content));
        using (var window = DesktopHost.Open(new DesktopOptions("Benchmark")))
        {
            var input = new ScriptedInput();
            Installation.Identify(window.Device, folders);
            using var engine = new EngineHost(new EngineServices(BuildFlavour.Release, window.Device, folders,
                new FilePreferences(folders.InPersistent("preferences.json")), input, window.Clipboard, new TextEntries(), new ErrorLog())
            {
                Catalogue = catalogue.Result,
            });
            Environment.TargetBackendEnvironment.SetPendingBaseUri(backend.ContinueWith(static start => start.Result.Settings.BackendAddress, TaskScheduler.Default));
            engine.Start();
            new WindowBenchmark(window, engine, input, pictures).Play();
        }

        backend.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
        data.Delete(recursive: true);
    }

    private static void Print(string what, string value) => Console.WriteLine($"{what,-44}{value}");

    private void Play()
    {
        engine.AddStep(FrameStep.Pointer, () => _frameStart = Now);
        StepUntil(static () => Find.Named("Scenario_DioramaView") is not null && Find.First<LoadingProgressController>() is null);
        Print("start to the first screen that takes input", $"{(DateTime.Now - _process.StartTime).TotalSeconds:0.00} s");
        using var town = new StandInTown();
        // The first upload of the whole town counts as loading time.
        Step();
        Step();

        MeasureRefinement("full look of the diorama");
        Measure("diorama at rest", static _ => { });
        MeasureClick("Content/Build");
        Measure("flight to the building view", static _ => { }, seconds: 1);
        MeasureRefinement("full look of the building view");
        Measure("building view at rest", static _ => { });

        MeasureDrag("camera pans", MouseButton.Left);
        MeasureRefinement("full look after the camera stops");
        MeasureDrag("camera turns", MouseButton.Right);
        Measure("camera zooms", seconds => input.Scroll(MathF.Sin(seconds * MathF.Tau / (float)PhaseSeconds) * 0.15f));
        MeasureRefinement("full look after zooming");

        Measure("dragging a house", town.DragHouse);
        town.DropHouse();
        MeasureRefinement("full look after an edit");
        Measure("drawing a road (not marked as moving)", town.DrawRoad);
        Measure("painting trees", town.PaintTrees);
        MeasureRefinement("full look after painting");

        var menu = town.OpenMenu();
        Measure("menu that scrolls", seconds => menu.AnchoredPosition = new Vector2(0, 100 * MathF.Sin(seconds * 3)));
        Measure("still menu", static _ => { });

        _process.Refresh();
        Print("longest frame", $"{_longest.Milliseconds:0} ms ({_longest.Phase})");
        Print("peak memory", $"{_process.PeakWorkingSet64 >> 20} MiB");
        Print("render path", window.Painter.IsCaching ? "cached" : "direct");
    }

    private void Step()
    {
        window.Step(engine);
        _workEnd = Now;
        var milliseconds = (_workEnd - _frameStart) * 1000;
        if (window.HasDrawn) _frames.Add(milliseconds);
        if (_phase is not null && milliseconds > _longest.Milliseconds) _longest = (milliseconds, _phase);
    }

    private void StepUntil(Func<bool> condition)
    {
        var end = Now + TimeoutSeconds;
        do
        {
            Step();
            if (Now > end) throw new TimeoutException($"The game did not get through '{_phase ?? "start"}'.");
        }
        while (!condition());
    }

    /// <summary>A frame's time is its work from reading input to the buffer swap, without the wait for the next frame.</summary>
    private void Measure(string phase, Action<float> act, double seconds = PhaseSeconds)
    {
        _phase = phase;
        _frames.Clear();
        var (start, processor, longest) = (Now, System.Environment.CpuUsage.TotalTime, 0.0);
        while (Now - start < seconds)
        {
            act((float)(Now - start));
            Step();
            longest = Math.Max(longest, (_workEnd - _frameStart) * 1000);
        }

        var elapsed = Now - start;
        var used = (System.Environment.CpuUsage.TotalTime - processor).TotalSeconds;
        _frames.Sort();
        var median = _frames.Count == 0 ? 0 : _frames[_frames.Count / 2];
        Print(phase, $"median {median,3:0} ms, longest {longest,3:0} ms, {_frames.Count / elapsed,2:0} frames/s, processor {used / elapsed * 100,3:0} %");
        TakePicture(phase);
    }

    private void MeasureDrag(string phase, MouseButton button)
    {
        input.Pointer = Middle;
        Step();
        input.Hold(button);
        Measure(phase, seconds =>
        {
            var (sin, cos) = MathF.SinCos(seconds * MathF.Tau / (float)PhaseSeconds);
            input.Pointer = Middle + new Vector2(sin * 250, (1 - cos) * 60);
        });
        input.Release(button);
    }

    /// <summary>Timed from the camera's last movement, which inertia may delay.</summary>
    private void MeasureRefinement(string phase)
    {
        _phase = phase;
        var (start, processor, longest) = (Now, System.Environment.CpuUsage.TotalTime, 0.0);
        var eye = Camera.Main!.Transform.Position;
        StepUntil(() =>
        {
            longest = Math.Max(longest, (_workEnd - _frameStart) * 1000);
            if (Vector3.Distance(eye, Camera.Main!.Transform.Position) < 0.05f) return window.Painter.ShowsFullLook;
            (start, processor, eye) = (Now, System.Environment.CpuUsage.TotalTime, Camera.Main.Transform.Position);
            return false;
        });
        var used = (System.Environment.CpuUsage.TotalTime - processor).TotalSeconds;
        Print(phase, $"{Now - start:0.00} s, longest frame {longest:0} ms, {used:0.0} s of processor time");
        TakePicture(phase);
    }

    /// <summary>The worst case: the click arrives just after a frame has read the input.</summary>
    private void MeasureClick(string button)
    {
        _phase = "click";
        var target = Find.All<RectTransform>(includePersistent: true)
            .First(rect => rect.Owner.IsActiveInHierarchy && rect.Owner.Path.EndsWith("/" + button, StringComparison.Ordinal));
        var center = Vector3.Transform(new Vector3(target.Rect.Center, 0), target.ToWorld);
        input.Pointer = new Vector2(center.X, center.Y);
        StepUntil(() => window.HasDrawn);
        var (clicked, eye) = (_frameStart, Camera.Main!.Transform.Position);
        input.Hold(MouseButton.Left);
        Step();
        input.Release(MouseButton.Left);
        StepUntil(() => window.HasDrawn);
        var answered = Now;
        while (Camera.Main!.Transform.Position == eye) StepUntil(() => window.HasDrawn);
        Print("from a click to its visible answer", $"{(answered - clicked) * 1000:0} ms, {(Now - clicked) * 1000:0} ms until the camera flies");
    }

    private void TakePicture(string phase)
    {
        if (pictures is null) return;
        Directory.CreateDirectory(pictures);
        File.WriteAllBytes(Path.Combine(pictures, phase.Replace(' ', '-') + ".png"), window.TakePicture());
    }

    private sealed class ErrorLog : IEngineLog
    {
        public void Write(LogKind kind, string message)
        {
            if (kind is LogKind.Error or LogKind.Exception) Console.Error.WriteLine(message);
        }
    }
}

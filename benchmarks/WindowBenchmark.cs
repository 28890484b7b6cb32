/*
 * Starts the local backend, a window and the engine, then drives the game with scripted input and
 * prints what it measures. Run sets everything up, calls Play or Visit, and stops the backend
 * last. The game advances through Step, which runs one frame and records its time in fields that
 * the measuring methods share. Measure runs for a fixed time while it changes the input, and
 * StepUntil runs until a condition holds. OpenMainMenu must come first, because it registers the
 * callback that marks the start of a frame's work.
 */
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
using Korvex.Library.Component.ServiceLocator;
using Korvex.LocalServices;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Environment = Korvex.Vantor.System.Environment;
using RoadTile = Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements.OptimizedResourceListItem<
    Korvex.Vantor.Core.BuildInventory.EntryConfigs.RoadResourceBuildEntryConfig,
    Nimbral.Common.Balancing.Model.ResourceRef<Vantor.Common.Balancing.Model.Road.RoadResource>>;
using StructureTile = Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements.OptimizedResourceListItem<
    Korvex.Vantor.Core.BuildInventory.EntryConfigs.StructureResourceBuildEntryConfig,
    Nimbral.Common.Balancing.Model.ResourceRef<Vantor.Common.Balancing.Model.Structure.StructureResource>>;

namespace Korvex.Benchmarks;

/// <summary>
/// Plays the release flavour of the game in a real window with scripted input, and prints frame times, latencies, processor use
/// and memory. Run it through benchmarks/window.
/// </summary>
internal sealed class WindowBenchmark(DesktopHost window, EngineHost engine, ScriptedInput input, string? pictures)
{
    private const double PhaseSeconds = 3;
    private const double TimeoutSeconds = 60;
    private const double ReadingSeconds = 1.5;

    private static readonly Process _process = Process.GetCurrentProcess();

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    /// <summary>
    /// Milliseconds of the drawn frames since Measure last cleared the list; it sorts them in place
    /// for the median.
    /// </summary>
    private readonly List<double> _frames = [];
    private (double Milliseconds, string Phase) _longest;
    /// <summary>
    /// Names the frames being timed, for the longest frame and for timeout messages. While it is
    /// null, frames do not compete for the longest.
    /// </summary>
    private string? _phase;
    /// <summary>
    /// Set by the callback from OpenMainMenu in the middle of a frame, while _workEnd is set when
    /// Step gets control back. Their difference is valid only after a Step.
    /// </summary>
    private double _frameStart;
    private double _workEnd;

    private static int Houses => TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Count;

    private static int Roads => TestBoard.Reader<RoadGraphDataReader>().GetAllSegmentsOfGraph(RoadGraphViewType.Default).Count();

    /// <summary>The diorama view has no running camera.</summary>
    private static Vector3 Eye => Camera.Main?.Transform.Position ?? default;

    private double Now => _clock.Elapsed.TotalSeconds;

    private Vector2 Middle => window.Device.ScreenSize / 2;

    /// <param name="data">The data folder that <see cref="SavedTown"/> has filled.</param>
    /// <param name="options">
    /// "--visit" ends in the town, which leaves the profiles of a returning player; "--cold" compiles shaders ahead, as on a first
    /// start; "--record" lists them; any other is a folder for a screenshot of each phase, which distorts the figures.
    /// </param>
    public static void Run(string data, string[] options)
    {
        var folders = new DataFolders(data, DataFolders.FindContent());
        StartupProfile.Begin(folders);
        // The backend and the catalogue start before the window opens, so their work can overlap
        // with it. The catalogue is awaited when the engine is constructed.
        var backend = LocalServicesHost.StartAsync(new LocalServicesOptions(folders.InPersistent("services"), folders.Content, false, TimeProvider.System));
        var catalogue = ContentCatalogue.Begin(folders.Content);
        // The block disposes the engine and then the window before the backend is stopped below.
        using (var window = DesktopHost.Open(new DesktopOptions("Benchmark")))
        {
            if (options.Contains("--cold")) window.CompileShadersAhead(folders);
            if (options.Contains("--record")) DesktopHost.RecordDrawStates(folders);
            var input = new ScriptedInput();
            Installation.Identify(window.Device, folders);
            using var engine = new EngineHost(new EngineServices(BuildFlavour.Release, window.Device, folders,
                new FilePreferences(folders.InPersistent("preferences.json")), input, window.Clipboard, new TextEntries(), new ErrorLog())
            {
                Catalogue = catalogue.Result,
            });
            // Passes on a task instead of waiting, so the engine can start while the backend is
            // still starting.
            Environment.UseServices(backend.ContinueWith(static start => ServiceSettings.From(start.Result.Settings.Values), TaskScheduler.Default));
            StartSettings.SkipsTutorial = true;
            engine.Start();
            // The first option without leading dashes: "--cold shots" gives the folder "shots",
            // and without such an option no pictures are taken.
            var pictures = options.FirstOrDefault(static option => !option.StartsWith("--", StringComparison.Ordinal));
            var benchmark = new WindowBenchmark(window, engine, input, pictures);
            if (options.Contains("--visit")) benchmark.Visit();
            else benchmark.Play();
        }

        backend.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private static void Print(string what, string value) => Console.WriteLine($"{what,-44}{value}");

    /// <summary>
    /// Matches the end of an active object's path from a slash on: "Content/View" finds a path
    /// ending in "/Content/View", but not one ending in "/SubContent/View". Without a match it
    /// throws.
    /// </summary>
    private static SceneObject Named(string path) => Find.All<RectTransform>(includePersistent: true)
        .First(rect => rect.Owner.IsActiveInHierarchy && rect.Owner.Path.EndsWith("/" + path, StringComparison.Ordinal)).Owner;

    private static Vector2 CenterOf(SceneObject target)
    {
        var rect = (RectTransform)target.Transform;
        // The centre is moved from the rectangle's own space to world space, whose x and y the
        // callers use as pointer coordinates.
        var center = Vector3.Transform(new Vector3(rect.Rect.Center, 0), rect.ToWorld);
        return new Vector2(center.X, center.Y);
    }

    /// <summary>The leftmost tile on the shelf that is not covered.</summary>
    private static SceneObject FirstTile<T>(Func<T, bool> isUsable)
        where T : Component =>
        Find.First<BuildInventoryController>()!.CurrentListDisplay.ContentParent.GetComponentsInChildren<T>().Where(isUsable)
            .Select(static tile => tile.Owner).Where(static tile => EventSystem.Current.TargetAt(CenterOf(tile))?.IsWithin(tile) == true)
            .MinBy(static tile => CenterOf(tile).X) ?? throw new InvalidOperationException("The shelf shows no usable tile.");

    /// <summary>
    /// The order matters: each step starts from the view and the open shelf that the one before it
    /// left. The house, road and brush steps compare counts before and after, so a click that
    /// missed ends the run instead of giving a meaningless time.
    /// </summary>
    private void Play()
    {
        OpenMainMenu();
        MeasureMainMenu();
        EnterSandbox();
        Print("town", $"{Houses} houses, {Roads} roads, {BoardBrushing.Props.Count} trees");

        MeasureRefinement("full look of the diorama");
        Measure("diorama at rest", static _ => { });
        MeasureClick("Content/Build");
        Measure("flight to the building view", static _ => { }, seconds: 1);
        MeasureRefinement("full look of the building view");
        Measure("building view at rest", static _ => { });

        MeasureHouse();
        MeasureRoad();
        MeasureBrush();
        // Presses the tool that MeasureBrush opened once more, so that the camera is dragged with
        // the shelf closed.
        Open("Tools/Nature", "closing the shelf");

        MeasureDrag("camera pans", MouseButton.Left);
        MeasureRefinement("full look after the camera stops");
        MeasureDrag("camera turns", MouseButton.Right);
        // One full sine wave over the phase: the scrolling of the first 1.5 s is reversed in the
        // rest.
        MeasureCamera("camera zooms", seconds => input.Scroll(MathF.Sin(seconds * MathF.Tau / (float)PhaseSeconds) * 0.15f));
        MeasureRefinement("full look after zooming");

        MeasureMenu();

        _process.Refresh();
        Print("longest frame", $"{_longest.Milliseconds:0} ms ({_longest.Phase})");
        Print("peak memory", $"{_process.PeakWorkingSet64 >> 20} MiB");
        Print("render path", window.Painter.IsCaching ? "cached" : "direct");
    }

    private void Visit()
    {
        OpenMainMenu();
        EnterSandbox();
    }

    private void OpenMainMenu()
    {
        // Has to be registered before the first Step, or frame times would be counted from 0.
        engine.AddStep(FrameStep.Pointer, () => _frameStart = Now);
        StepUntil(static () => PlayedGame.IsReady<MainMenuState>() && Find.First<LoadingProgressController>() is null);
        // Counts from the start of the process, so it includes the time before Run was called.
        Print("start to the first screen that takes input",
            $"{(DateTime.Now - _process.StartTime).TotalSeconds:0.00} s, {System.Environment.CpuUsage.TotalTime.TotalSeconds:0.0} s of processor time");
    }

    private void MeasureMainMenu()
    {
        Measure("main menu, just opened", static _ => { }, seconds: 1);
        // Home comes last, so the scrolling and the still menu are measured on that page.
        foreach (var tab in (string[])["Voting", "Leaderboards", "Shop", "Player", "Home"]) Open("Tabs/" + tab, "menu tab " + tab);
        input.Pointer = Middle;
        // Scrolls one way for 1.5 s and back for the other 1.5 s.
        Measure("scrolling the main menu", seconds => input.Scroll(seconds < PhaseSeconds / 2 ? -0.2f : 0.2f));
        Wait(1);
        Measure("still main menu", static _ => { });
    }

    /// <summary>Timed from the click on the challenge's page. Loading frames do not count towards the longest frame.</summary>
    private void EnterSandbox()
    {
        _phase = null;
        // The page asks for the challenge details, and the wait below ends once that state is
        // ready.
        ContextRegistry.Register(new SandboxPage());
        StepUntil(PlayedGame.IsReady<ChallengeDetailsState>);
        Wait(ReadingSeconds);
        Press(Named("Playable/Enter"));
        // Press leaves the button held, so the clock starts right before the release that
        // completes the click.
        var (start, longest) = (Now, 0.0);
        input.Release(MouseButton.Left);
        StepUntil(() =>
        {
            // The condition runs after each Step, so the two fields hold the frame that has just
            // ended.
            longest = Math.Max(longest, (_workEnd - _frameStart) * 1000);
            return PlayedGame.IsReady<ScenarioState>();
        });
        Print("from the menu to the town", $"{Now - start:0.00} s, longest frame {longest:0} ms");
    }

    private void MeasureHouse()
    {
        var before = Houses;
        Open("Tools/Buildings", "opening the shelf");
        // A tile is usable if at least one house of its kind is at hand.
        input.Pointer = CenterOf(FirstTile<StructureTile>(static house => ShelfPlayer.CountAtHand(house.Resource) > 0));
        Step();
        input.Hold(MouseButton.Left);
        Step();
        var tile = input.Pointer;
        // Pulls the tile by 500 pixels a second, so 300 in 0.6 s, starting from where the button
        // went down.
        Measure("picking up a house", seconds => input.Pointer = tile + new Vector2(0, 500 * seconds), seconds: 0.6);
        Measure("dragging a house", seconds => input.Pointer = Middle + new Vector2(MathF.Sin(seconds * 2) * 300, 80 + MathF.Cos(seconds * 2) * 120));
        PointAt(SavedTown.FreePlot);
        // Gives the dragged house some frames to reach the free plot before the release places it
        // there.
        Wait(0.2);
        input.Release(MouseButton.Left);
        Step();
        MeasureRefinement("full look after placing it");
        if (Houses != before + 1) throw new InvalidOperationException("The house was not placed.");
    }

    private void MeasureRoad()
    {
        var before = Roads;
        Open("Tools/Roads", "opening the roads");
        Click(FirstTile<RoadTile>(static road => road.Resource == TestBoard.RoadType("Lane")));
        MeasureStroke("drawing a road", SavedTown.FreeRoad);
        Wait(0.5);
        Click(Named("Confirmation/Ok"));
        MeasureRefinement("full look after building it");
        // Any change passes, because one stroke may add several segments, whereas a placed house
        // must raise its count by exactly one.
        if (Roads == before) throw new InvalidOperationException("The road was not built.");
    }

    private void MeasureBrush()
    {
        var before = BoardBrushing.Props.Count;
        Open("Tools/Nature", "opening the brushes");
        // Takes a brush that is not selected yet, so the click changes the selection.
        Click(FirstTile<Toggle>(static toggle => !toggle.IsOn));
        MeasureStroke("painting trees", SavedTown.FreeMeadow);
        MeasureRefinement("full look after painting");
        if (BoardBrushing.Props.Count == before) throw new InvalidOperationException("Nothing was painted.");
    }

    private void MeasureMenu()
    {
        Open("Tools/Buildings", "opening the shelf again");
        Open("Buttons/More", "opening the catalogue");
        input.Pointer = Middle;
        Measure("scrolling the catalogue", seconds => input.Scroll(seconds < PhaseSeconds / 2 ? -0.2f : 0.2f));
        // The task is not awaited: the frames that Measure runs carry it forward, so the opening
        // itself is timed.
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(10)));
        Measure("opening a popup", static _ => { }, seconds: 1);
        Measure("still menu", static _ => { });
        TaskRunner.Start(QuendelContainer.Get<IUiDirector>().RemoveState<NotEnoughHCAmountState>());
        Wait(1);

        // The game switches to its highest quality level here, which needs far more memory.
        _process.Refresh();
        Print("peak memory while building", $"{_process.PeakWorkingSet64 >> 20} MiB");
        Open("Content/View", "flight back to the diorama");
        MeasureRefinement("full look of the diorama again");
    }

    private void Open(string button, string phase)
    {
        // Set before the click, so a slow frame during the click is reported under this name. The
        // median leaves the click out, because Measure clears the frames.
        _phase = phase;
        Click(Named(button));
        Measure(phase, static _ => { }, seconds: 1);
    }

    private void Click(SceneObject target)
    {
        Press(target);
        input.Release(MouseButton.Left);
        Step();
    }

    /// <summary>
    /// Leaves the button held; the caller releases it. The frame between moving and pressing lets
    /// the game see the pointer on the target first.
    /// </summary>
    private void Press(SceneObject target)
    {
        input.Pointer = CenterOf(target);
        Step();
        input.Hold(MouseButton.Left);
        Step();
    }

    private void PointAt(Vector2 ground)
    {
        // The second ground coordinate is the world's Z, and the height is taken as 0.
        var screen = Camera.Main!.WorldToScreen(new Vector3(ground.X, 0, ground.Y));
        input.Pointer = new Vector2(screen.X, screen.Y);
    }

    private void Wait(double seconds)
    {
        var end = Now + seconds;
        StepUntil(() => Now >= end);
    }

    private void MeasureStroke(string phase, (Vector2 From, Vector2 To) ground)
    {
        _phase = phase;
        Wait(0.3);
        PointAt(ground.From);
        Step();
        input.Hold(MouseButton.Left);
        Step();
        // The stroke follows the time, not the frame count: halfway at 1.5 s and just short of the
        // end when the phase stops.
        Measure(phase, seconds => PointAt(Vector2.Lerp(ground.From, ground.To, seconds / (float)PhaseSeconds)));
        input.Release(MouseButton.Left);
        Step();
    }

    private void Step()
    {
        window.Step(engine);
        _workEnd = Now;
        var milliseconds = (_workEnd - _frameStart) * 1000;
        // Frames that were not drawn stay out of the median and the frame rate, but can still be
        // the longest.
        if (window.HasDrawn) _frames.Add(milliseconds);
        if (_phase is not null && milliseconds > _longest.Milliseconds) _longest = (milliseconds, _phase);
    }

    private void StepUntil(Func<bool> condition)
    {
        var end = Now + TimeoutSeconds;
        // At least one frame runs before the condition is tested, so input set just before the
        // call takes effect.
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
            // The input is set before the frame that is to read it.
            act((float)(Now - start));
            Step();
            longest = Math.Max(longest, (_workEnd - _frameStart) * 1000);
        }

        var elapsed = Now - start;
        // Processor time adds up over all threads, so the share can exceed 100 %: 4.5 s used in 3
        // s print as 150 %.
        var used = (System.Environment.CpuUsage.TotalTime - processor).TotalSeconds;
        _frames.Sort();
        // With an even count this is the upper of the two middle values: 8, 9, 12 and 30 ms give
        // 12. Without a drawn frame it is 0.
        var median = _frames.Count == 0 ? 0 : _frames[_frames.Count / 2];
        Print(phase, $"median {median,3:0} ms, longest {longest,3:0} ms, {_frames.Count / elapsed,2:0} frames/s, processor {used / elapsed * 100,3:0} %, " +
            $"{used * 1000 / Math.Max(1, _frames.Count),3:0} ms a frame");
        // Taken after the figures are printed, so it does not count towards this phase.
        TakePicture(phase);
    }

    /// <summary>The cached path lowers the resolution until a frame takes about 30 ms.</summary>
    private void MeasureCamera(string phase, Action<float> act)
    {
        Measure(phase, act);
        if (window.Painter.IsCaching) Print("resolution at its end", $"{window.Painter.MotionResolution * 100:0} %");
    }

    private void MeasureDrag(string phase, MouseButton button)
    {
        input.Pointer = Middle;
        Step();
        input.Hold(button);
        MeasureCamera(phase, seconds =>
        {
            var (sin, cos) = MathF.SinCos(seconds * MathF.Tau / (float)PhaseSeconds);
            // A closed loop that starts and ends in the middle: the offset is (250, 60) after 0.75
            // s, (0, 120) after 1.5 s and (-250, 60) after 2.25 s.
            input.Pointer = Middle + new Vector2(sin * 250, (1 - cos) * 60);
        });
        // The release reaches the game with the next Step, which belongs to whatever is measured
        // next.
        input.Release(button);
    }

    /// <summary>Timed from the camera's last movement, which inertia may delay.</summary>
    private void MeasureRefinement(string phase)
    {
        _phase = phase;
        var (start, processor, longest) = (Now, System.Environment.CpuUsage.TotalTime, 0.0);
        var eye = Eye;
        StepUntil(() =>
        {
            longest = Math.Max(longest, (_workEnd - _frameStart) * 1000);
            // A move of 0.05 or more restarts the time and the processor use from the new
            // position. Smaller moves leave the reference where it is, so a slow drift adds up
            // until it counts. The longest frame is not reset and covers the whole wait.
            if (Vector3.Distance(eye, Eye) < 0.05f) return window.Painter.ShowsFullLook;
            (start, processor, eye) = (Now, System.Environment.CpuUsage.TotalTime, Eye);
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
        input.Pointer = CenterOf(Named(button));
        StepUntil(() => window.HasDrawn);
        // The click is dated to when the last drawn frame read its input. That frame can no longer
        // see it, so the wait for the next one is included.
        var (clicked, eye) = (_frameStart, Eye);
        input.Hold(MouseButton.Left);
        Step();
        input.Release(MouseButton.Left);
        // The first drawn frame after the release counts as the answer. The loop below goes on
        // until the camera position differs from the one before the click.
        StepUntil(() => window.HasDrawn);
        var answered = Now;
        while (Eye == eye) StepUntil(() => window.HasDrawn);
        Print("from a click to its visible answer", $"{(answered - clicked) * 1000:0} ms, {(Now - clicked) * 1000:0} ms until the camera flies");
    }

    private void TakePicture(string phase)
    {
        if (pictures is null) return;
        Directory.CreateDirectory(pictures);
        // Spaces become dashes and other characters stay: "still main menu" is saved as
        // "still-main-menu.png".
        File.WriteAllBytes(Path.Combine(pictures, phase.Replace(' ', '-') + ".png"), window.TakePicture());
    }

    /// <summary>The main menu does not offer the sandbox; a controller is how a scene object would reach the service.</summary>
    private sealed class SandboxPage : IController
    {
        public void InitializeController(ServiceLocator services)
        {
            // The target is set before the state is added, because the state's parameters name no
            // challenge.
            services.Require<IRoutingService>().SetChallengePopupTarget(new ChallengeData
            {
                ResourceRef = BalancingConstants.DefaultChallengeBalancingRef,
                ChallengePhase = ChallengePhase.Submission,
                VotingTimeUtc = DateTime.UtcNow.AddDays(1),
            });
            TaskRunner.Start(QuendelContainer.Get<IUiDirector>().AddState<ChallengeDetailsState>(new ChallengeDetailsStatePopulationParams()));
        }

        public void Dispose()
        {
        }
    }

    private sealed class ErrorLog : IEngineLog
    {
        public void Write(LogKind kind, string message)
        {
            // Errors go to the error stream, which keeps them apart from the figures on standard
            // output; other kinds are dropped.
            if (kind is LogKind.Error or LogKind.Exception) Console.Error.WriteLine(message);
        }
    }
}

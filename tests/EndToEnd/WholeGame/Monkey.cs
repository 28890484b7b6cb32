using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.DevCon;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Testing;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.EndToEnd.Tutorial;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.ScenarioEditor.UI;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using static Korvex.Vantor.EndToEnd.ScreenGestures;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>
/// Plays the game at random from a fresh data folder, against an <see cref="UnreliableBackend"/>. It prefers the controls that
/// it has pressed least. Odd seeds start with the tutorial; multiples of ten never restart, so that slow leaks add up.
/// In the development program it also uses the console; in the maker program it edits a copy of the content.
/// </summary>
internal sealed class Monkey : IDisposable
{
    /// <summary>Seconds of game time for which a screen may accept no input once the backend has recovered.</summary>
    private const float Patience = 30;

    /// <summary>The actions since the last check for a way back, with some before it.</summary>
    private const int TrailLength = 60;

    /// <summary>A cheat can grant all 20 levels at once, and each opens its own screen.</summary>
    private const int MaxMovesToMenu = 80;

    private static readonly Vector2[] _windowSizes = [new(1280, 720), new(1920, 1080), new(1024, 768), new(2560, 1080), new(800, 600), new(900, 1200)];
    private static readonly Key[] _keys = [Key.Escape, Key.Escape, Key.Escape, Key.Enter, Key.Tab, Key.Space, Key.Backspace, Key.Delete];
    private static readonly Key[] _allKeys = Enum.GetValues<Key>()[1..];
    private static readonly string[] _texts = ["Ada Mason", "x", " ", "<b>bold</b>", "{0} %s", "../..", "Zoë 建築 🏠", new('w', 300)];

    /// <summary>The controls that lead towards the main menu, most specific first.</summary>
    private static readonly string[] _exits = ["Restart", "Accept", "Leave", "Continue", "Done", "Close", "Cancel", "Back", "Ok"];

    /// <summary>The controls that send the requests whose failure matters most.</summary>
    private static readonly string[] _requesting = ["Submit", "Buy", "Continue", "Enter", "Leave", "Start", "Face"];

    private static readonly string[] _numbers = ["0", "1", "2", "7", "40", "-1", "2147483647"];
    private static readonly string[] _names = ["Valley", "Meadow", "Hilltop", "Master", "Alpine", "x", "../..", "{0}"];

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("monkey-");
    private readonly Dictionary<string, int> _presses = [];
    private readonly HashSet<string> _screensLeft = [];
    private readonly Queue<string> _trail = [];
    private readonly Random _random;
    private readonly bool _playsTutorial;
    private readonly bool _restarts;
    private UnreliableBackend _backend = null!;
    private ICommandRegistration[]? _commands;

    public Monkey(int seed, BuildFlavour flavour)
    {
        Flavour = flavour;
        if (EditedContent is { } content) MakerSession.CopyContent(content);
        _random = new Random(seed);
        _playsTutorial = seed % 2 == 1 && flavour == BuildFlavour.Release;
        _restarts = seed % 10 != 0;
        Launch(new DateTimeOffset(2026, 3, 2, 8, 1, 0, TimeSpan.Zero));
    }

    public BuildFlavour Flavour { get; }

    public PlayedGame Game { get; private set; } = null!;

    public string DataFolder => _data.FullName;

    /// <summary>How often each screen was played on and each kind of fault hit a request.</summary>
    public SortedDictionary<string, int> Coverage { get; } = [];

    /// <summary>The latest actions, for a failure's message.</summary>
    public string Trail => string.Join("\n", _trail);

    /// <summary>Raised after each gesture that may have changed the design, and before the game is closed.</summary>
    public event Action? Acted;

    public static bool IsInTutorial => DataReaders.Cache.Find<ITutorialDataReader>() is not null && !Newcomer.IsFinished && !StartSettings.SkipsTutorial;

    private static IUiDirector? Director => QuendelContainer.TryGet<IUiDirector>(out var director) ? director : null;

    private static string Screen =>
        Find.First<DevConsole>() is { IsActive: true } ? "Console"
        : Find.First<ScenarioEditorUIMain>() is { IsReady: true } ? "Editor"
        : Director is { } director && director.TryGetCurrentActiveState(out var state) ? state!.GetType().Name : "Startup";

    public static List<string> Locks => Director?.InputLockHandler.GetLockReasons() ?? [];

    private string? EditedContent => Flavour == BuildFlavour.Maker ? Path.Combine(DataFolder, "content") : null;

    private TestHost Host => Game.Host;

    private Vector2 Window => Host.Host.Services.Device.ScreenSize;

    /// <summary>
    /// Plays one action. Usually it then waits a moment, sometimes until the screen accepts input, sometimes not at all.
    /// </summary>
    public void Act()
    {
        if (_backend.Step() is { } fault)
        {
            Count(fault);
            Note($"(a request was {fault})");
        }

        var screen = Screen;
        Count(screen);
        Note($"{screen}: {Choose()}");
        if (OneIn(8)) return;

        Pass(_random.NextSingle() * 0.6f);
        for (var i = 0; i < 12 && Locks.Count > 0; i++) Pass(0.25f);
    }

    /// <summary>Lets the backend recover and waits until the screen accepts input. Throws if it never does.</summary>
    public void Settle()
    {
        _backend.Recover();
        for (var waited = 0f; waited < Patience; waited += 0.5f)
        {
            Pass(0.5f);
            if (!ExternalWork.IsPending && Locks.Count == 0 && Pressable().Count > 0) return;

            // On a busy machine, a thread may have ended its work and not delivered the result yet.
            Thread.Sleep(10);
        }

        throw new InvalidOperationException($"{Screen} takes no input. Locks: {string.Join(", ", Locks)}");
    }

    /// <summary>Finds a screen without a way back while the actions that led there are still in the trail.</summary>
    public void RequireExit()
    {
        if (Screen == "Console") Host.PressKey(Key.F2);
        for (var waited = 0f; waited < Patience; waited += 0.5f)
        {
            var controls = Pressable();
            if (IsHome(controls) || FindExit(controls) is not null) return;

            // Some popups have no button but close on Escape.
            if (waited == Patience / 2) Host.PressKey(Key.Escape);
            Pass(0.5f);
        }

        throw NoWayOn();
    }

    /// <summary>
    /// Leaves screen after screen until the main menu or the editor's file panel accepts input. Throws if one has no way on.
    /// </summary>
    public void ReturnToMenu()
    {
        for (var moves = 0; moves < MaxMovesToMenu; moves++)
        {
            Settle();
            Acted?.Invoke();
            if (Screen == "Console") Host.PressKey(Key.F2);
            var controls = Pressable();
            if (IsHome(controls)) return;

            var exit = FindExit(controls);
            Note($"{Screen}: leave by {exit?.Path ?? "Escape"}");
            if (exit is null) Host.PressKey(Key.Escape);
            else Host.Click(Centre(exit));
        }

        throw NoWayOn();
    }

    /// <summary>Tries each screen's way back once, soon after it was first played on. A rare screen is seldom open at a regular return.</summary>
    public void LeaveNewScreen()
    {
        var screen = Screen;
        if (!IsInTutorial && Coverage.GetValueOrDefault(screen) >= 3 && _screensLeft.Add(screen)) ReturnToMenu();
    }

    /// <summary>Closes the program and starts it again on the same data.</summary>
    public string Relaunch()
    {
        Acted?.Invoke();
        var now = new DateTimeOffset(Time.UtcNow);
        _backend.Recover();
        Game.Dispose();
        Acted?.Invoke();
        Launch(now.AddMinutes(_random.Next(3) * 20));
        return "relaunch";
    }

    public void Dispose()
    {
        _backend.Recover();
        Game.Dispose();
        _data.Delete(recursive: true);
    }

    private static bool IsHome(List<SceneObject> controls) =>
        IsInTutorial || controls.Exists(static control => control.Path.EndsWith("FilePanel/OpenMap", StringComparison.Ordinal)) ||
        (PlayedGame.IsReady<MainMenuState>() && controls.Exists(static control => control.Name == "Inbox"));

    private static SceneObject? FindExit(List<SceneObject> controls) =>
        _exits.Select(name => controls.Find(control => control.Name == name)).FirstOrDefault(static control => control is not null);

    private InvalidOperationException NoWayOn()
    {
        var blocked = Find.All<Selectable>(includePersistent: true, includeInactive: false).Where(static control => _exits.Contains(control.Owner.Name))
            .Select(static control => $"{control.Owner.Path} hits {EventSystem.Current.TargetAt(Centre(control.Owner))?.Path ?? "nothing"}");
        return new InvalidOperationException(
            $"{Screen} has no way on at {Window}. Controls: {string.Join(", ", Pressable().Select(static control => control.Path))}. " +
            $"Exits: {string.Join(", ", blocked)}");
    }

    private void Launch(DateTimeOffset time)
    {
        Game = new PlayedGame(content: EditedContent, flavour: Flavour, data: DataFolder, showsNotice: true, startTime: time);
        StartSettings.Area = null;
        StartSettings.SkipsTutorial = !_playsTutorial;
        _backend = new UnreliableBackend(Game.Faults, _random);
    }

    private string Choose()
    {
        if (Flavour == BuildFlavour.Development && OneIn(Screen == "Console" ? 2 : 12) && UseConsole() is { } used) return used;
        if (Screen == "Editor" && OneIn(2)) return Edit();
        if (IsInTutorial && OneIn(3)) return FollowHint();
        if (PlayedGame.IsReady<MainMenuState>() && OneIn(10) && (PressNamed("Build") ?? PressNamed("Start") ?? PressNamed("Home")) is { } opened) return opened;
        if (PlayedGame.IsReady<ChallengeDetailsState>() && OneIn(2) && PressNamed("Enter") is { } entered) return entered;
        if (PlayedGame.IsReady<VotingSessionState>() && !OneIn(4) && PressNamed("Card") is { } voted) return voted;
        if (PlayedGame.IsReady<ScenarioState>() && OneIn(2)) return Build();
        return _random.Next(1000) switch
        {
            < 1 when _restarts => Relaunch(),
            < 4 when _restarts => SoftReset(),
            < 12 => SkipTime(),
            < 30 => Resize(),
            < 40 => LoseFocus(),
            < 70 => Type(),
            < 120 => PressKey(),
            < 150 => Scroll(),
            < 190 => ClickAnywhere(),
            < 250 => Drag(Pressable() is { Count: > 0 } controls && OneIn(2) ? Centre(Pick(controls)) : Anywhere(), Anywhere()),
            _ => Host.Host.Services.TextEntry is TextEntries { Current: not null } && OneIn(2) ? Type() : PressControl(),
        };
    }

    private string FollowHint()
    {
        Settle();
        Acted?.Invoke();
        if (IsInTutorial) new Newcomer(Game, _random.Next()).Follow();
        return "follow the hint";
    }

    /// <summary>Random towns rarely meet their requirements, so these are sometimes waived to reach the screens behind them.</summary>
    private string Build()
    {
        if (!IsInTutorial && OneIn(12))
        {
            ((ChallengeRequirementService)Game.Require<IChallengeRequirementService>()).ForceRequirementsMet(true);
            return PressNamed("View") ?? "waive the requirements";
        }

        if (OneIn(2) && (PressNamed("Ok") ?? PressNamed("Submit") ?? PressNamed("Continue")) is { } confirmed) return confirmed;
        if (!Game.Ui.IsVisible("Tools/Roads") && PressNamed("View") is { } switched) return switched;

        var tiles = Pressable().FindAll(static control => control.Path.Contains("Track/Bar/List/", StringComparison.Ordinal));
        if (tiles.Count == 0 || OneIn(2)) return Drag(OnLand(), OnLand());

        var tile = Centre(tiles[_random.Next(tiles.Count)]);
        return Drag(tile, tile + new Vector2(0, Window.Y / 5), OnLand());
    }

    /// <summary>Opens or closes the console, or types a command. Its buttons are pressed like any others.</summary>
    private string? UseConsole()
    {
        if (Screen != "Console" || OneIn(3))
        {
            Host.PressKey(Key.F2);
            return "key F2";
        }

        if (PressNamed("Input") is null) return PressNamed("Switch");
        _commands ??= new CheatScanner().Scan(typeof(VantorBootstrapRunner).Assembly.GetTypes()).GetAllCommands();
        var command = Pick(_commands);
        var line = string.Join(' ', [command.Name, .. command.GetParameters().Select(parameter => Argument(parameter.ParameterType))]);
        Game.Ui.Type(line + "\n");
        return $"command {line}";
    }

    private string Argument(Type type) =>
        type.IsEnum ? Pick(Enum.GetNames(type)) : type == typeof(bool) ? $"{OneIn(2)}" : Pick(type == typeof(string) ? _names : _numbers);

    private string Edit()
    {
        if (Host.Host.Services.TextEntry is TextEntries { Current: not null } && OneIn(2))
        {
            var name = Pick(_names) + _random.Next(4);
            Game.Ui.Type(name);
            return $"type {name}";
        }

        if (PressNamed("Ok") is { } confirmed) return confirmed;
        if (Game.Ui.IsVisible("NoMap/Card") && PressNamed("OpenMap") is { } opened) return opened;
        var tiles = Pressable().FindAll(static control => control.Path.Contains("Inventory/", StringComparison.Ordinal));
        if (tiles.Count > 0 && OneIn(3)) return $"press {Press(Pick(tiles))}";

        var from = OnLand();
        return Drag(from, OneIn(4) ? from : OnLand());
    }

    private string PressControl()
    {
        var controls = Pressable();
        if (controls.Count == 0) return ClickAnywhere();

        var control = controls.MinBy(control => (1 + _presses.GetValueOrDefault(control.Path)) * -MathF.Log(1 - _random.NextSingle()))!;
        var at = Centre(control);
        var path = Press(control);
        if (!OneIn(8)) return $"press {path}";

        Host.Click(at);
        return $"double-click {path}";
    }

    private string? PressNamed(string name) =>
        Pressable().FindAll(control => control.Name == name) is { Count: > 0 } controls ? $"press {Press(Pick(controls))}" : null;

    private string Press(SceneObject control)
    {
        var path = control.Path;
        if (_requesting.Contains(control.Name) && OneIn(4)) _backend.Arm();
        _presses[path] = _presses.GetValueOrDefault(path) + 1;
        Host.Click(Centre(control));
        return path;
    }

    private string ClickAnywhere()
    {
        var at = Anywhere();
        Host.Click(at);
        return $"click {at}";
    }

    private string Drag(Vector2 from, Vector2 to, Vector2? thenTo = null)
    {
        var button = OneIn(8) ? MouseButton.Right : MouseButton.Left;
        var during = "";
        Host.Drag(from, to, button, thenTo, beforeRelease: () => during = _random.Next(30) switch
        {
            0 => PressKey(),
            1 => Resize(),
            2 => LoseFocus(),
            3 => Scroll(),
            _ => "",
        });
        return $"{button} drag {from} {to} {thenTo} {during}";
    }

    private string Scroll()
    {
        Host.Input.Pointer = Anywhere();
        Host.Input.Scroll(_random.Next(-8, 9));
        Host.Run(2);
        return "scroll";
    }

    private string PressKey()
    {
        var key = Pick(OneIn(2) ? _keys : _allKeys);
        Host.PressKey(key);
        return $"key {key}";
    }

    private string Type()
    {
        var text = Pick(_texts);
        Game.Ui.Type(OneIn(3) ? text : text + "\n");
        return $"type {text[..Math.Min(text.Length, 12)]}";
    }

    private string Resize()
    {
        Host.Host.Services.Device.ScreenSize = Pick(_windowSizes);
        Host.Run();
        return $"resize to {Window}";
    }

    private string LoseFocus()
    {
        Host.Input.HasFocus = false;
        Host.Run(3);
        Host.Input.HasFocus = true;
        Host.Run();
        return "lose focus";
    }

    private string SkipTime()
    {
        var minutes = OneIn(10) ? 25 * 60 : Pick([5, 15, 30]);
        Host.RunUntil(() => !_backend.IsBusy);
        Host.Run(1, minutes * 60);
        return $"skip {minutes} minutes";
    }

    private string SoftReset()
    {
        if (OneIn(2)) _backend.Arm();
        VantorBootstrapRunner.Restart();
        Host.Run();
        return "soft reset";
    }

    /// <summary>Game time passes only between requests, so that the speed of the machine hardly changes what a seed plays.</summary>
    private void Pass(float seconds)
    {
        const float Frame = 0.1f;
        for (var passed = 0f; passed < seconds; passed += Frame)
        {
            Host.RunUntil(() => !_backend.IsBusy, seconds: 0.0001f);
            Host.Run(1, Frame);
        }
    }

    private Vector2 Anywhere() => Vector2.Round(Window * new Vector2(_random.NextSingle(), _random.NextSingle()));

    private Vector2 OnLand() => Vector2.Round(Window * 0.3f + Anywhere() * 0.4f);

    private bool OneIn(int count) => _random.Next(count) == 0;

    private T Pick<T>(IReadOnlyList<T> items) => items[_random.Next(items.Count)];

    private void Count(string what) => Coverage[what] = Coverage.GetValueOrDefault(what) + 1;

    private void Note(string action)
    {
        // The attempts to leave a dead end would push out the actions that led into it.
        if (_trail.LastOrDefault() == action) return;
        _trail.Enqueue(action);
        if (_trail.Count > TrailLength) _trail.Dequeue();
    }
}

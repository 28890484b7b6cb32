using System.Diagnostics;
using System.Net.Sockets;
using System.Numerics;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>The release program in a window on a virtual display of its own, operated from outside with xdotool.</summary>
internal sealed class ReleaseProgram : IDisposable
{
    public static readonly Vector2 WindowSize = new(800, 600);

    /// <summary>Only reached when something is broken; a loaded machine without a graphics card can need seconds for a frame.</summary>
    private static readonly TimeSpan _timeout = TimeSpan.FromMinutes(4);

    /// <summary>Accepts connections and never answers, like a sound server that hangs. The game must not wait for it.</summary>
    private readonly Socket _soundServer = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    private readonly string _soundAddress = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
    private readonly string _home;
    private readonly Process _xServer;
    private readonly string _display;
    private readonly Process _game;

    /// <param name="home">Stands in for the user's data folder.</param>
    /// <param name="hasOpenGl">False stands in for a machine without a graphics driver.</param>
    public ReleaseProgram(string home, bool hasOpenGl = true)
    {
        _home = home;
        _soundServer.Bind(new UnixDomainSocketEndPoint(_soundAddress));
        _soundServer.Listen();
        _xServer = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 1600x900x24 -noreset -nolisten tcp {(hasOpenGl ? "+" : "-")}extension GLX")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        _xServer.BeginErrorReadLine();
        _display = ":" + _xServer.StandardOutput.ReadLine();

        // The test project's output folder has the same configuration, framework and runtime in its path.
        var output = AppContext.BaseDirectory.Replace("/tests/EndToEnd/", "/src/Apps/Vantor/", StringComparison.Ordinal);

        // A terminal may still be in a folder that has been deleted.
        _game = Start("/bin/sh", $"-c \"cd $(mktemp -d) && rmdir $PWD && exec '{Path.Combine(output, "Vantor")}'\"");
        _game.BeginErrorReadLine();
    }

    public static bool CanRun => OperatingSystem.IsLinux() && File.Exists("/usr/bin/xdotool") && File.Exists("/usr/bin/Xvfb");

    public string DataFolder => Path.Combine(_home, "Vantor", "Release");

    /// <summary>Counts the lines of the backend's request log that contain the text.</summary>
    public int CountRequests(string text)
    {
        var path = Path.Combine(DataFolder, "services", "requests.log");
        if (!File.Exists(path)) return 0;
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n').Count(line => line.Contains(text, StringComparison.Ordinal));
    }

    /// <summary>
    /// Repeats gestures until they have had their effect. They may come too early, while a screen is still opening, so each attempt
    /// pauses longer than the one before. They must be harmless when repeated.
    /// </summary>
    public void Repeat(string goal, Func<bool> isReached, params Action[] gestures)
    {
        var clock = Stopwatch.StartNew();
        for (var pause = 0.4; !isReached(); pause = Math.Min(pause * 1.5, 6))
        {
            Assert.True(clock.Elapsed < _timeout && !_game.HasExited, $"The program never got to {goal}.");
            foreach (var gesture in gestures)
            {
                gesture();
                if (Wait(pause)) return;
            }

            if (Wait(3 * pause)) return;
        }

        bool Wait(double seconds)
        {
            for (var end = clock.Elapsed.TotalSeconds + seconds; clock.Elapsed.TotalSeconds < end && !isReached();) Thread.Sleep(50);
            return isReached();
        }
    }

    public void ArrangeWindow() => Xdotool($"search --name ^Vantor$ windowsize {WindowSize.X} {WindowSize.Y} windowmove 0 0 windowfocus");

    /// <param name="at">In the game's pixels, whose origin is bottom-left.</param>
    public void Click(Vector2 at) => Xdotool($"{Move(at)} click 1");

    public void Drag(params Vector2[] corners) => Xdotool(
        $"{Move(corners[0])} mousedown 1 {string.Join(' ', TestBoard.Trace(12, corners).Select(static at => $"{Move(at)} sleep 0.02"))} mouseup 1");

    /// <summary>Presses the button of the message with which the program has refused to start, and returns its exit code.</summary>
    public int CloseMessage()
    {
        Assert.False(_game.WaitForExit(TimeSpan.FromSeconds(3)), "The program ended without showing a message.");

        // The button is somewhere on the vertical middle line of the screen.
        for (var clock = Stopwatch.StartNew(); !_game.HasExited && clock.Elapsed < _timeout;)
            for (var y = 200; y < 600; y += 10) Xdotool($"mousemove 800 {y} click 1");
        Assert.True(_game.HasExited, "The message cannot be closed.");
        return _game.ExitCode;
    }

    /// <summary>
    /// Ends more connections to the sound server than a start without one takes, which shows that the program keeps trying. The next one
    /// hangs again.
    /// </summary>
    public void RestartSoundServer()
    {
        for (var i = 0; i < 6; i++)
        {
            Assert.True(_soundServer.Poll(_timeout, SelectMode.SelectRead), "The program gave up the sound server. (It needs the package libpulse0.)");
            _soundServer.Accept().Dispose();
        }
    }

    /// <summary>Asks the program to end, as the system does at shutdown, and returns its exit code.</summary>
    public int Quit()
    {
        using var signal = Start("/bin/sh", $"-c \"kill -TERM {_game.Id}\"");
        Assert.True(_game.WaitForExit(_timeout), "The program did not end.");
        return _game.ExitCode;
    }

    public void Dispose()
    {
        _game.Kill();
        _game.WaitForExit();
        _game.Dispose();

        // Killed outright, the server would leave its socket and lock file behind.
        using var signal = Start("/bin/sh", $"-c \"kill -TERM {_xServer.Id}\"");
        _xServer.WaitForExit();
        _xServer.Dispose();
        _soundServer.Dispose();
        File.Delete(_soundAddress);
    }

    private static string Move(Vector2 at) => $"mousemove {(int)at.X} {(int)(WindowSize.Y - at.Y)}";

    private void Xdotool(string commands)
    {
        using var process = Start("xdotool", commands);
        Assert.True(process.WaitForExit(_timeout) && process.ExitCode == 0, $"xdotool {commands} failed.");
    }

    private Process Start(string program, string arguments) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardError = true,
        Environment =
        {
            ["DISPLAY"] = _display,
            ["WAYLAND_DISPLAY"] = null,
            ["XDG_DATA_HOME"] = _home,
            ["LIBGL_ALWAYS_SOFTWARE"] = "1",
            ["LP_NUM_THREADS"] = "2",
            ["PULSE_SERVER"] = "unix:" + _soundAddress,

            // Hides any sound card, to which the program would turn for good when the server is gone.
            ["ALSA_CONFIG_PATH"] = "/dev/null",

            // As on many small systems, which have no data of cultures.
            ["DOTNET_SYSTEM_GLOBALIZATION_INVARIANT"] = "1",
        },
    })!;
}

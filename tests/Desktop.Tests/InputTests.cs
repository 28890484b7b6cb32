/*
 * Plays mouse and keyboard input into the window with xdotool and checks what PlayerInput and
 * Keyboard report. Record focuses the window, adds a Recorder and runs the script; the script
 * calls Xdotool, which returns once the input is sent, then RunUntil, which draws frames until the
 * Recorder has logged enough. Because a batch is sent before the next frame, its events queue up
 * and must still come out in order.
 */
using System.Diagnostics;
using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Drives the real window from another process. No frame runs meanwhile, as if drawing took that long.</summary>
public sealed class InputTests(WindowFixture window)
{
    private const string MoveTo = "mousemove --window %1";

    [Fact]
    public void Clicks_keys_the_wheel_and_a_drag_arrive_in_order() => Record((test, recorder) =>
    {
        // xdotool counts y from the top, Pointer from the bottom of the 180 pixels, so 20 becomes
        // 160 and 120 becomes 60.
        Xdotool($"{MoveTo} 10 20 click --delay 0 --repeat 3 1 key --delay 5 F2 a Escape click 4 click 4 " +
                $"mousedown 1 {MoveTo} 100 20 {MoveTo} 100 120 {MoveTo} 200 120 mouseup 1 click 3");
        RunUntil(test, () => recorder.Events.Contains("Right up"));

        Assert.Equal(
        [
            "Left down", "Left up", "Left down", "Left up", "Left down", "Left up", "F2", "A", "text a", "Escape", "wheel 2",
            "Left down", "drag 100,160", "drag 100,60", "drag 200,60", "Left up", "Right down", "Right up",
        ], recorder.Events);
    });

    [Fact]
    public void Losing_the_focus_cancels_a_held_button_and_the_next_click_counts() => Record((test, recorder) =>
    {
        Xdotool($"{MoveTo} 10 20 mousedown 1");
        RunUntil(test, () => recorder.Events.Count == 1);

        // The second search replaces the window found first, and depth 0 matches the root window,
        // which takes the focus away.
        Xdotool("search --maxdepth 0 --name .* windowfocus %1");
        RunUntil(test, () => recorder.Events.Count == 2);
        // This release belongs to the cancelled press and must add no event; the click after it
        // adds two.
        Xdotool("mouseup 1 click 1");
        RunUntil(test, () => recorder.Events.Count == 4);

        Assert.Equal(["Left down", "Left cancelled", "Left down", "Left up"], recorder.Events);
    });

    /// <summary>X11 never reports a release that comes while the window is minimised.</summary>
    [Fact]
    public void A_press_counts_after_the_window_was_minimised_with_the_button_held() => Record((test, recorder) =>
    {
        Xdotool($"{MoveTo} 10 20 mousedown 1");
        RunUntil(test, () => recorder.Events.Count == 1);

        Xdotool("windowunmap --sync %1 mouseup 1");
        RunUntil(test, () => recorder.Events.Count == 2);
        Xdotool($"windowmap --sync %1 windowfocus --sync %1 {MoveTo} 10 20 mousedown 1");
        RunUntil(test, () => recorder.Events.Count == 3);
        Xdotool("mouseup 1");
        RunUntil(test, () => recorder.Events.Count == 4);

        Assert.Equal(["Left down", "Left cancelled", "Left down", "Left up"], recorder.Events);
    });

    private void Record(Action<WindowTest, Recorder> script)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && File.Exists("/usr/bin/xdotool"), "Needs xdotool and X11.");
        window.Run(test =>
        {
            Xdotool("windowfocus --sync %1");
            RunUntil(test, static () => PlayerInput.HasFocus);
            var recorder = new SceneObject("Recorder").AddComponent<Recorder>();
            test.Draw();
            script(test, recorder);
        });
    }

    private static void RunUntil(WindowTest test, Func<bool> condition)
    {
        // At least one frame is drawn. After 20 seconds the loop gives up without failing, and the
        // caller's final comparison shows which events are missing.
        var clock = Stopwatch.StartNew();
        do test.Draw(seconds: 0.25f);
        while (!condition() && clock.Elapsed.TotalSeconds < 20);
    }

    private static void Xdotool(string commands)
    {
        using var process = Process.Start("xdotool", $"search --name ^{WindowFixture.Title}$ {commands}");
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    private sealed class Recorder : Component
    {
        private readonly HashSet<MouseButton> _held = [];
        private Vector2 _pointer;

        public List<string> Events { get; } = [];

        protected override void OnUpdate()
        {
            // Runs before the buttons are read, so a move that comes with the press is no drag,
            // while one that comes with the release is logged ahead of it.
            if (_held.Count > 0 && PlayerInput.Pointer != _pointer) Events.Add($"drag {PlayerInput.Pointer.X},{PlayerInput.Pointer.Y}");
            _pointer = PlayerInput.Pointer;
            foreach (var button in Enum.GetValues<MouseButton>())
            {
                // A press and release within one frame log both lines, because the second check
                // follows in the same pass. The set keeps a held button from being logged again.
                if (PlayerInput.WentDown(button) && _held.Add(button)) Events.Add($"{button} down");
                if (!PlayerInput.IsHeld(button) && _held.Remove(button)) Events.Add($"{button} {(PlayerInput.HasFocus ? "up" : "cancelled")}");
            }

            Events.AddRange(Enum.GetValues<Key>().Where(PlayerInput.WentDown).Select(static key => key.ToString()));
            if (Keyboard.TypedText != "") Events.Add($"text {Keyboard.TypedText}");
            if (PlayerInput.Wheel != 0) Events.Add($"wheel {PlayerInput.Wheel}");
        }
    }
}

/*
 * Checks that a close request sent to the window from inside a frame ends the game. The Leaver
 * component calls Close when it starts; Close opens its own connection to the X server, looks the
 * window up by title with Find and posts a message to it. The quit must show after the second
 * frame, not after the first.
 */
using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Tests;

public sealed partial class ClosingTests(WindowFixture window)
{
    [Fact]
    public void A_window_closed_during_a_long_frame_ends_the_game()
    {
        // The skip has to come before any X11 call, since libX11 is loaded at the first one and
        // may be missing elsewhere.
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only here a test can press the window's cross.");
        window.Run(static test =>
        {
            new SceneObject("Player").AddComponent<Leaver>();
            test.Draw();
            Assert.False(EngineHost.Current.QuitRequested);

            test.Draw();

            Assert.True(EngineHost.Current.QuitRequested);
        });
    }

    /// <summary>Clicks the window's close button in the middle of a frame.</summary>
    private sealed class Leaver : Component
    {
        protected override void OnStarted() => Close();
    }

    /// <summary>Sends the close request that a window manager would.</summary>
    private static unsafe void Close()
    {
        const int clientMessage = 33;
        var display = XOpenDisplay(null);
        var target = Find(display, XDefaultRootWindow(display));
        // Room for a whole XEvent, 24 longs on 64-bit Linux, cleared because stackalloc promises
        // no contents. Slots 4 to 7 take the window, message type, format and first data value.
        var message = stackalloc nint[24];
        new Span<nint>(message, 24).Clear();
        *(int*)message = clientMessage;
        message[4] = target;
        message[5] = XInternAtom(display, "WM_PROTOCOLS", 0);
        *(int*)(message + 6) = 32;
        message[7] = XInternAtom(display, "WM_DELETE_WINDOW", 0);
        // With no propagation and an empty mask, X delivers the event to the client that created
        // the window.
        Assert.NotEqual(0, XSendEvent(display, target, 0, 0, message));
        // Closing the connection also flushes the request, which until then may sit in Xlib's
        // buffer.
        XCloseDisplay(display);
    }

    /// <summary>The window of these tests, wherever a window manager has put it.</summary>
    private static unsafe nint Find(nint display, nint at)
    {
        if (XFetchName(display, at, out var name) != 0 && Marshal.PtrToStringUTF8(name) == WindowFixture.Title) return at;
        XQueryTree(display, at, out _, out _, out var below, out var count);
        nint found = 0;
        // Depth first, ending at the first match; 0 means that no window in this subtree has the
        // title.
        for (var i = 0; i < count && found == 0; i++) found = Find(display, below[i]);
        return found;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFetchName(nint display, nint window, out nint name);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* children, out uint count);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XSendEvent(nint display, nint window, int propagate, nint mask, nint* message);
}

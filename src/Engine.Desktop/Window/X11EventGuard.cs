using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Korvex.Engine.Desktop;

/// <summary>Corrects X11 events that SDL would misread, before it handles them.</summary>
internal static unsafe partial class X11EventGuard
{
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int SelectionNotify = 31;
    private const int RightButton = 3;

    public static void Install()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetX11EventHook(&ShouldHandle, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool ShouldHandle(nint userData, nint xEvent)
    {
        switch (*(int*)xEvent)
        {
            case ButtonPress: ReleaseFirst((XButtonEvent*)xEvent); break;
            case SelectionNotify: return !IsLateReply((XSelectionEvent*)xEvent);
        }

        return true;
    }

    /// <summary>
    /// The server does not report that a button was released while the window was minimised. SDL would take it for still held and ignore
    /// its next press.
    /// </summary>
    private static void ReleaseFirst(XButtonEvent* press)
    {
        // Later numbers are steps of the wheel. A press that was put back is never put back again.
        if (press->Button > RightButton || press->SendEvent != 0) return;
        if (((uint)SDL_GetMouseState(null, null) & (1u << (press->Button - 1))) == 0) return;
        press->SendEvent = 1;
        _ = XPutBackEvent(press->Display, press);
        press->Type = ButtonRelease;
    }

    /// <summary>
    /// True for a reply about another program's clipboard that arrives when this program owns the selection. SDL would mistake it for a
    /// change of owner, free the copied text and crash at the next paste.
    /// </summary>
    private static bool IsLateReply(XSelectionEvent* reply) => XGetSelectionOwner(reply->Display, reply->Selection) == reply->Requestor;

    [LibraryImport("libX11.so.6")]
    private static partial nint XGetSelectionOwner(nint display, nint selection);

    [LibraryImport("libX11.so.6")]
    private static partial int XPutBackEvent(nint display, XButtonEvent* e);

    /// <summary>The leading fields of Xlib's structure.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XButtonEvent
    {
        public int Type;
        public nint Serial;
        public int SendEvent;
        public nint Display;
        public nint Window;
        public nint Root;
        public nint Child;
        public nint Time;
        public int X;
        public int Y;
        public int RootX;
        public int RootY;
        public uint State;
        public int Button;
    }

    /// <summary>The leading fields of Xlib's structure.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XSelectionEvent
    {
        public int Type;
        public nint Serial;
        public int SendEvent;
        public nint Display;
        public nint Requestor;
        public nint Selection;
    }
}

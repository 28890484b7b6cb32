using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Drops a late X11 reply about another program's clipboard once this program owns the selection. SDL would mistake it for a
/// change of owner, free the copied text and crash at the next paste.
/// </summary>
internal static unsafe partial class X11ClipboardGuard
{
    private const int SelectionNotify = 31;

    public static void Install()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetX11EventHook(&ShouldHandle, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool ShouldHandle(nint userData, nint xEvent)
    {
        var e = (XSelectionEvent*)xEvent;
        return e->Type != SelectionNotify || XGetSelectionOwner(e->Display, e->Selection) != e->Requestor;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XGetSelectionOwner(nint display, nint selection);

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

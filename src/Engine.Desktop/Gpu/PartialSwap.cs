using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Shows only the changed rectangles of a frame. A software driver otherwise copies the whole window for every car that moves.
/// Works under X11, where an extension shows parts of the back buffer and preserves it; an ordinary swap may not.
/// </summary>
internal static unsafe class PartialSwap
{
    /// <summary>Each rectangle waits for the display server, which takes as long as copying many pixels.</summary>
    private const int PixelsPerCopy = 100_000;

    private static readonly PixelRegion _region = new(maxWaste: PixelsPerCopy);
    private static delegate* unmanaged<nint, nint, int, int, int, int, void> _copySubBuffer;
    private static nint _display;
    private static nint _drawable;
    private static PixelRect _window;

    /// <summary>Call with the window's context.</summary>
    public static void Load()
    {
        _copySubBuffer = null;
        if (!Gl.IsSoftware || !OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libGL.so.1", out var library)) return;

        // There is none when the context belongs to EGL, as under Wayland.
        _display = ((delegate* unmanaged<nint>)NativeLibrary.GetExport(library, "glXGetCurrentDisplay"))();
        if (_display == 0) return;
        _drawable = ((delegate* unmanaged<nint>)NativeLibrary.GetExport(library, "glXGetCurrentDrawable"))();
        var extensions = (delegate* unmanaged<nint, int, byte*>)NativeLibrary.GetExport(library, "glXQueryExtensionsString");
        if (Marshal.PtrToStringUTF8((nint)extensions(_display, 0))?.Contains("GLX_MESA_copy_sub_buffer", StringComparison.Ordinal) != true) return;
        var find = (delegate* unmanaged<byte*, nint>)NativeLibrary.GetExport(library, "glXGetProcAddressARB");
        fixed (byte* name = "glXCopySubBufferMESA\0"u8) _copySubBuffer = (delegate* unmanaged<nint, nint, int, int, int, int, void>)find(name);
    }

    /// <summary>
    /// Restricts the next swap to a region; outside it the back buffer must still hold the last frame. Returns false where that
    /// is not supported, and the frame must fill the window.
    /// </summary>
    /// <param name="region">What the frame has drawn.</param>
    /// <param name="window">The size of the window that it was drawn for.</param>
    public static bool TryRestrict(PixelRegion region, PixelRect window)
    {
        if (_copySubBuffer == null) return false;
        _window = window;
        foreach (var rect in region) _region.Add(rect);
        return true;
    }

    /// <summary>Returns false if an ordinary swap is needed.</summary>
    public static bool TrySwap()
    {
        if (_region.IsEmpty) return false;

        // The first drawing after an ordinary swap gives the back buffer the window's current size. If the window was resized just
        // then, the rectangles are misplaced, and outside the buffer they would end the program with an X error. An ordinary swap lets
        // the buffer follow the window again, and the resize event brings a frame that fills it.
        var fits = Gl.IsBackBufferOfSize(_window);
        if (fits)
            foreach (var rect in _region) _copySubBuffer(_display, _drawable, rect.Left, rect.Bottom, rect.Width, rect.Height);
        _region.Clear();
        return fits;
    }
}

using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Precompiling;

/// <summary>
/// An OpenGL context of Mesa without a window, for one thread. It shares nothing with the game's context but the driver's cache on
/// the disk, so neither has to wait for the other.
/// </summary>
internal sealed unsafe partial class OffscreenContext : IDisposable
{
    private const string Library = "libEGL.so.1";
    private const int Surfaceless = 0x31DD;
    private const int OpenGl = 0x30A2;
    private const int End = 0x3038;
    private const int Size = 16;

    private readonly nint _display;
    private readonly nint _context;
    private readonly nint _surface;

    private OffscreenContext(nint display, nint context, nint surface)
    {
        _display = display;
        _context = context;
        _surface = surface;
    }

    /// <summary>Opens the display that the contexts of all threads share. Returns 0 if there is none.</summary>
    public static nint OpenDisplay()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(Library, out var library) ||
            !NativeLibrary.TryGetExport(library, "eglGetPlatformDisplay", out _)) return 0;
        var display = GetPlatformDisplay(Surfaceless, 0, null);
        return display != 0 && Initialize(display, null, null) != 0 ? display : 0;
    }

    /// <summary>Call it after the last context has been disposed.</summary>
    public static void CloseDisplay(nint display) => _ = Terminate(display);

    /// <summary>
    /// Makes a context current on this thread, whose default framebuffer has the window's pixel format. Returns null on failure.
    /// </summary>
    public static OffscreenContext? TryCreate(nint display, bool hasAlpha)
    {
        const int SurfaceType = 0x3033, PixelBuffer = 1, RenderableType = 0x3040, RenderableOpenGl = 8;
        const int RedSize = 0x3024, GreenSize = 0x3023, BlueSize = 0x3022, AlphaSize = 0x3021, DepthSize = 0x3025;
        const int MajorVersion = 0x3098, MinorVersion = 0x30FB, ProfileMask = 0x30FD, CoreProfile = 1;
        const int Width = 0x3057, Height = 0x3056;

        _ = BindApi(OpenGl);
        nint config;
        int count;
        var wanted = stackalloc int[]
        {
            SurfaceType, PixelBuffer, RenderableType, RenderableOpenGl, RedSize, 8, GreenSize, 8, BlueSize, 8, AlphaSize, hasAlpha ? 8 : 0, DepthSize, 0, End,
        };
        if (ChooseConfig(display, wanted, &config, 1, &count) == 0 || count == 0) return null;
        var version = stackalloc int[] { MajorVersion, 3, MinorVersion, 3, ProfileMask, CoreProfile, End };
        var size = stackalloc int[] { Width, Size, Height, Size, End };
        var created = new OffscreenContext(display, CreateContext(display, config, 0, version), CreatePbufferSurface(display, config, size));
        if (created._context != 0 && created._surface != 0 && MakeCurrent(display, created._surface, created._surface, created._context) != 0) return created;
        created.Dispose();
        return null;
    }

    public void Dispose()
    {
        _ = MakeCurrent(_display, 0, 0, 0);
        if (_surface != 0) _ = DestroySurface(_display, _surface);
        if (_context != 0) _ = DestroyContext(_display, _context);
    }

    [LibraryImport(Library, EntryPoint = "eglGetPlatformDisplay")]
    private static partial nint GetPlatformDisplay(int platform, nint display, nint* attributes);

    [LibraryImport(Library, EntryPoint = "eglInitialize")]
    private static partial int Initialize(nint display, int* major, int* minor);

    [LibraryImport(Library, EntryPoint = "eglTerminate")]
    private static partial int Terminate(nint display);

    [LibraryImport(Library, EntryPoint = "eglBindAPI")]
    private static partial int BindApi(int api);

    [LibraryImport(Library, EntryPoint = "eglChooseConfig")]
    private static partial int ChooseConfig(nint display, int* attributes, nint* configs, int size, int* count);

    [LibraryImport(Library, EntryPoint = "eglCreateContext")]
    private static partial nint CreateContext(nint display, nint config, nint shared, int* attributes);

    [LibraryImport(Library, EntryPoint = "eglCreatePbufferSurface")]
    private static partial nint CreatePbufferSurface(nint display, nint config, int* attributes);

    [LibraryImport(Library, EntryPoint = "eglMakeCurrent")]
    private static partial int MakeCurrent(nint display, nint draw, nint read, nint context);

    [LibraryImport(Library, EntryPoint = "eglDestroySurface")]
    private static partial int DestroySurface(nint display, nint surface);

    [LibraryImport(Library, EntryPoint = "eglDestroyContext")]
    private static partial int DestroyContext(nint display, nint context);
}

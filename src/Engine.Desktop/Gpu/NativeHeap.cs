using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>Settings of the C library's allocator, which a software driver uses heavily.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapMax = -4;

    /// <summary>
    /// A software driver allocates and frees many megabytes in every frame, and its render targets with every change of quality.
    /// By default glibc returns them to the system, and the page faults that follow can double the frame time in a virtual machine.
    /// </summary>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "mallopt", out var export)) return;
        var mallopt = (delegate* unmanaged<int, int, int>)export;
        mallopt(TrimThreshold, 160 << 20);
        mallopt(MmapMax, 0);
    }
}

using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>Keeps page faults out of the frames of a software driver, whose targets and buffers come from the C heap.</summary>
internal sealed unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapMax = -4;
    private const int KeptBytes = 160 << 20;

    private static bool _keepsMemory;

    private Task? _touching;
    private byte* _block;
    private bool _hasStarted;

    /// <summary>
    /// A software driver allocates and frees many megabytes in every frame, and its render targets with every change of quality.
    /// By default glibc returns them to the system, and the page faults that follow can double the frame time in a virtual machine.
    /// </summary>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "mallopt", out var export)) return;
        var mallopt = (delegate* unmanaged<int, int, int>)export;
        mallopt(TrimThreshold, KeptBytes);
        mallopt(MmapMax, 0);
        _keepsMemory = true;
    }

    /// <summary>
    /// Once, touches a block on another thread and then frees it, so that the next large allocations find mapped pages. Call it
    /// every frame until it returns true.
    /// </summary>
    public bool Prefault(long bytes)
    {
        bytes = Math.Min(bytes, KeptBytes);
        if (_touching is { IsCompleted: true })
        {
            NativeMemory.Free(_block);
            _touching = null;
        }

        if (_touching is not null) return false;
        if (!_keepsMemory || _hasStarted) return true;
        _hasStarted = true;
        _block = (byte*)NativeMemory.Alloc((nuint)bytes);
        _touching = Task.Run(() => NativeMemory.Clear(_block, (nuint)bytes));
        return false;
    }
}

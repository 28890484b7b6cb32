using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>Keeps page faults out of the frames of a software driver, whose targets and buffers come from the C heap.</summary>
internal sealed unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapMax = -4;
    private const int KeptBytes = 160 << 20;

    /// <summary>Null unless the heap is configured to keep freed memory.</summary>
    private static delegate* unmanaged<nuint, int> _trim;

    private Task? _preparing;
    private byte* _block;

    /// <summary>
    /// A software driver allocates and frees many megabytes in every frame. By default glibc returns them to the system, and the
    /// page faults that follow can double the frame time in a virtual machine.
    /// </summary>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "mallopt", out var options) || !NativeLibrary.TryGetExport(library, "malloc_trim", out var trim)) return;
        var mallopt = (delegate* unmanaged<int, int, int>)options;
        mallopt(TrimThreshold, KeptBytes);
        mallopt(MmapMax, 0);
        _trim = (delegate* unmanaged<nuint, int>)trim;
    }

    /// <summary>
    /// Maps memory on another thread that this one will allocate soon, because the page faults of a few large textures can take as
    /// long as loading them.
    /// </summary>
    public static void MapAhead(int bytes)
    {
        if (_trim is null) return;
        var block = (byte*)NativeMemory.Alloc((nuint)bytes);
        Task.Run(() =>
        {
            NativeMemory.Clear(block, (nuint)bytes);
            NativeMemory.Free(block);
        });
    }

    /// <summary>
    /// Returns free heap pages to the operating system. It takes tens of milliseconds, so call it on another thread or in a frame
    /// that is slow anyway.
    /// </summary>
    public static void Trim()
    {
        if (_trim is not null) _trim(0);
    }

    /// <summary>
    /// Prepares one large allocation on another thread: trims the heap, since no free block would be large enough, and maps a
    /// block of its size. Call it every frame until it returns true, and allocate in that frame.
    /// </summary>
    public bool PrepareAllocation(long bytes)
    {
        if (_trim is null) return true;
        if (_preparing is null)
        {
            _block = (byte*)NativeMemory.Alloc((nuint)bytes);
            _preparing = Task.Run(() =>
            {
                Trim();
                NativeMemory.Clear(_block, (nuint)bytes);
            });
        }

        if (!_preparing.IsCompleted) return false;
        NativeMemory.Free(_block);
        _preparing = null;
        return true;
    }
}

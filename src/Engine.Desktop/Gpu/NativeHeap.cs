using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>Keeps page faults out of the frames of a software driver, whose targets and buffers come from the C heap.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapMax = -4;
    private const int KeptBytes = 160 << 20;
    private const int PageSize = 4096;
    private const int HugePages = 14;
    private const int NoHugePages = 15;

    /// <summary>Maps all pages in one call, which takes a fifteenth of the time of touching them. Since Linux 5.14.</summary>
    private const int PopulateForWriting = 23;

    /// <summary>What the heap needs to align a texture.</summary>
    private const int BlockMargin = 256;

    /// <summary>Null unless the heap is configured to keep freed memory.</summary>
    private static delegate* unmanaged<nuint, int> _trim;
    private static delegate* unmanaged<void*, nuint, int, int> _advise;

    /// <summary>
    /// A software driver allocates and frees many megabytes in every frame. By default glibc returns them to the system, and the
    /// page faults that follow can double the frame time in a virtual machine.
    /// </summary>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "mallopt", out var options) || !NativeLibrary.TryGetExport(library, "malloc_trim", out var trim) ||
            !NativeLibrary.TryGetExport(library, "madvise", out var advise)) return;
        var mallopt = (delegate* unmanaged<int, int, int>)options;
        mallopt(TrimThreshold, KeptBytes);
        mallopt(MmapMax, 0);
        _trim = (delegate* unmanaged<nuint, int>)trim;
        _advise = (delegate* unmanaged<void*, nuint, int, int>)advise;
    }

    /// <summary>
    /// Maps memory on another thread that this one will allocate soon, because the page faults of a few large textures can take as
    /// long as loading them. Allocate when the task has completed.
    /// </summary>
    /// <param name="sizes">
    /// In bytes, one for each texture. The heap puts an allocation into the smallest gap that fits, so one large block would stay unused.
    /// </param>
    /// <param name="trims">Returns free pages to the system first.</param>
    public static Task MapAhead(IEnumerable<int> sizes, bool trims = false)
    {
        if (_trim is null) return Task.CompletedTask;
        var blocks = sizes.Select(static size => (Start: (nint)NativeMemory.Alloc((nuint)(size + BlockMargin)), Size: size)).ToArray();
        return Task.Run(() =>
        {
            if (trims) Trim();
            foreach (var (start, size) in blocks) Map(start, size);
            foreach (var (start, _) in blocks) NativeMemory.Free((void*)start);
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
    /// Maps every page of a block. Huge pages are even faster; afterwards they are switched off for this part of the heap again, where
    /// the first small object would otherwise map two megabytes.
    /// </summary>
    private static void Map(nint start, int size)
    {
        var first = (start + PageSize - 1) & -PageSize;
        var length = (nuint)(((start + size) & -PageSize) - first);
        _advise((void*)first, length, HugePages);
        if (_advise((void*)first, length, PopulateForWriting) != 0) NativeMemory.Clear((void*)start, (nuint)size);
        _advise((void*)first, length, NoHugePages);
    }
}

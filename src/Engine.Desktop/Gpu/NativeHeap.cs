using System.Diagnostics;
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

    /// <summary>
    /// While the system maps pages, it lets no other thread change the process's memory map, as the JIT compiler, the collector and the
    /// driver do in every loading frame. With a pause after each piece, they wait for one piece and not for all of a texture.
    /// </summary>
    private const int PieceBytes = 2 << 20;

    /// <summary>Long enough for a waiting thread to wake up.</summary>
    private const double PauseMicroseconds = 100;

    /// <summary>What the heap needs to align a texture.</summary>
    private const int BlockMargin = 256;

    /// <summary>Null unless the heap is configured to keep freed memory.</summary>
    private static delegate* unmanaged<nuint, int> _trim;
    private static delegate* unmanaged<void*, nuint, int, int> _advise;

    /// <summary>Mapped blocks that wait for a texture of their size.</summary>
    private static readonly List<Block> _reserved = [];

    /// <summary>Counts the calls of <see cref="FreeReserved"/>, so that blocks still being mapped are freed, too.</summary>
    private static int _frees;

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
    /// <param name="bytes">The size of the texture.</param>
    public static Task MapAhead(int bytes)
    {
        if (_trim is null) return Task.CompletedTask;
        var start = (nint)NativeMemory.Alloc((nuint)(bytes + BlockMargin));
        return Task.Run(() =>
        {
            Map(start, bytes);
            NativeMemory.Free((void*)start);
        });
    }

    /// <summary>
    /// Like <see cref="MapAhead"/> for several render targets. Each block stays allocated until <see cref="MakeRoom"/> frees it for its
    /// target: the heap puts an allocation into the smallest gap that fits, and would leave blocks that are free together unused.
    /// </summary>
    /// <param name="sizes">In bytes, one for each texture.</param>
    /// <param name="trims">Returns free pages to the system first.</param>
    public static Task Reserve(IEnumerable<int> sizes, bool trims = false)
    {
        if (_trim is null) return Task.CompletedTask;
        FreeReserved();
        var frees = _frees;
        Block[] blocks = [.. sizes.Select(static size => new Block((nint)NativeMemory.Alloc((nuint)(size + BlockMargin)), size))];
        return Task.Run(() =>
        {
            if (trims) Trim();
            foreach (var (start, size) in blocks) Map(start, size);
            lock (_reserved)
            {
                if (frees == _frees) _reserved.AddRange(blocks);
                else Free(blocks);
            }
        });
    }

    /// <summary>Call right before the driver allocates a texture of this size.</summary>
    public static void MakeRoom(int bytes)
    {
        lock (_reserved)
        {
            var index = _reserved.FindIndex(block => block.Size == bytes);
            if (index < 0) return;
            NativeMemory.Free((void*)_reserved[index].Start);
            _reserved.RemoveAt(index);
        }
    }

    /// <summary>Frees the blocks whose targets were not created.</summary>
    public static void FreeReserved()
    {
        lock (_reserved)
        {
            Free(_reserved);
            _reserved.Clear();
            _frees++;
        }
    }

    /// <summary>
    /// Returns free heap pages to the operating system. It takes tens of milliseconds, so call it on another thread or in a frame
    /// that is slow anyway.
    /// </summary>
    public static void Trim()
    {
        if (_trim is not null) _trim(0);
    }

    private static void Free(IEnumerable<Block> blocks)
    {
        foreach (var block in blocks) NativeMemory.Free((void*)block.Start);
    }

    /// <summary>
    /// Maps every page of a block. Huge pages are even faster; afterwards they are switched off for this part of the heap again, where
    /// the first small object would otherwise map two megabytes.
    /// </summary>
    private static void Map(nint start, int size)
    {
        var first = (start + PageSize - 1) & -PageSize;
        var length = (nuint)Math.Max(0, ((start + size) & -PageSize) - first);    // 0 for a target of a tiny window, which is within a page
        _advise((void*)first, length, HugePages);
        for (nuint done = 0; done < length; done += PieceBytes)
        {
            if (_advise((void*)(first + (nint)done), Math.Min(PieceBytes, length - done), PopulateForWriting) != 0)
            {
                NativeMemory.Clear((void*)start, (nuint)size);
                break;
            }

            var end = Stopwatch.GetTimestamp();
            while (Stopwatch.GetElapsedTime(end).TotalMicroseconds < PauseMicroseconds) Thread.SpinWait(1);
        }

        _advise((void*)first, length, NoHugePages);
    }

    private readonly record struct Block(nint Start, int Size);
}

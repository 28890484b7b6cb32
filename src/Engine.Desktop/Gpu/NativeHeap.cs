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

    /// <summary>Mapped memory that textures of these sizes are still to take.</summary>
    private static readonly List<(nint Start, int Size)> _reserved = [];

    private static Task _mapping = Task.CompletedTask;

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

    /// <summary>Maps memory on another thread that this one will soon allocate for textures and meshes of all kinds.</summary>
    /// <param name="sizes">In bytes. Blocks of the size of textures also fit into gaps of the heap.</param>
    public static void MapAhead(IEnumerable<int> sizes)
    {
        if (_trim is null) return;
        var blocks = Allocate(sizes);
        Task.Run(() =>
        {
            foreach (var (start, size) in blocks) Map(start, size);
            Free(blocks);
        });
    }

    /// <summary>
    /// Returns free pages to the system, and maps memory for a few large textures, whose page faults can take as long as loading them.
    /// Both happen on another thread. Create the textures when the task has completed.
    /// </summary>
    /// <param name="sizes">In bytes, one for each texture.</param>
    public static Task Reserve(IEnumerable<int> sizes)
    {
        if (_trim is null) return Task.CompletedTask;
        FreeReserved();
        lock (_reserved)
        {
            var blocks = Allocate(sizes);
            _reserved.AddRange(blocks);
            return _mapping = Task.Run(() =>
            {
                Trim();
                foreach (var (start, size) in blocks) Map(start, size);
            });
        }
    }

    /// <summary>
    /// Call just before a texture is created. A reserved block of its size becomes the smallest gap that fits, which is where the heap
    /// puts it. Blocks that are freed earlier merge, and stay unused while the texture goes into an unmapped gap elsewhere.
    /// </summary>
    public static void MakeRoom(int size)
    {
        lock (_reserved)
        {
            var index = _reserved.FindIndex(block => block.Size == size);
            if (index < 0) return;
            _mapping.Wait();
            NativeMemory.Free((void*)_reserved[index].Start);
            _reserved.RemoveAt(index);
        }
    }

    /// <summary>Call when all textures have been created, or none will be.</summary>
    public static void FreeReserved()
    {
        lock (_reserved)
        {
            if (_reserved.Count == 0) return;
            var blocks = _reserved.ToArray();
            _reserved.Clear();
            _mapping.ContinueWith(_ => Free(blocks), TaskContinuationOptions.ExecuteSynchronously);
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

    private static (nint Start, int Size)[] Allocate(IEnumerable<int> sizes) =>
        [.. sizes.Select(static size => ((nint)NativeMemory.Alloc((nuint)(size + BlockMargin)), size))];

    private static void Free((nint Start, int Size)[] blocks)
    {
        foreach (var (start, _) in blocks) NativeMemory.Free((void*)start);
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

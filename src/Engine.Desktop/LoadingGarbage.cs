using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Returns the memory of loading garbage to the operating system. Gameplay allocates so little that the garbage collector would
/// keep it committed for the rest of the session.
/// </summary>
internal sealed class LoadingGarbage
{
    /// <summary>Below this amount only a menu was loaded, which is not worth a blocking collection.</summary>
    private const long MinAllocatedBytes = 32 << 20;

    private long _allocatedWhenCovered;
    private bool _isCovered = true;
    private bool _isDue;

    /// <summary>Call after each frame. Collects when an area has loaded, one frame late, because the last loading step takes long enough.</summary>
    public void Update(bool showsWorld)
    {
        if (_isDue)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            NativeHeap.Trim();
        }

        _isDue = false;
        if (showsWorld != _isCovered) return;
        _isCovered = !showsWorld;
        var allocated = GC.GetTotalAllocatedBytes();
        if (_isCovered) _allocatedWhenCovered = allocated;
        else _isDue = allocated - _allocatedWhenCovered >= MinAllocatedBytes;
    }
}

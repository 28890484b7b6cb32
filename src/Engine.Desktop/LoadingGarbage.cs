namespace Korvex.Engine.Desktop;

/// <summary>
/// Returns the memory that loading has left behind to the system. Play allocates so little that the garbage collector would keep
/// it committed for the rest of the session.
/// </summary>
internal sealed class LoadingGarbage
{
    /// <summary>Less than this is a menu and not a loaded area, and not worth the pause.</summary>
    private const long MinAllocatedBytes = 32 << 20;

    private long _allocatedWhenCovered;
    private bool _isCovered = true;

    /// <summary>Call after each frame. Collects once the first image of the world has replaced a loading screen.</summary>
    public void Update(bool showsWorld)
    {
        if (showsWorld != _isCovered) return;
        _isCovered = !showsWorld;
        var allocated = GC.GetTotalAllocatedBytes();
        if (_isCovered) _allocatedWhenCovered = allocated;
        else if (allocated - _allocatedWhenCovered >= MinAllocatedBytes)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }
}

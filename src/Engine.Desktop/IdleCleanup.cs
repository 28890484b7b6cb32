using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Frees the memory of decoded images and of a scenario's render targets while the window is idle. Both jobs run on other
/// threads: a blocking collection would interrupt the music.
/// </summary>
internal sealed class IdleCleanup
{
    private const double IdleSeconds = 0.4;
    private const long MinChurnBytes = 8 << 20;

    private double _drawnAt;
    private long _churnAtCleanup;
    private bool _hasShownWorld;

    /// <summary>Call after each frame.</summary>
    public void Update(double now, bool hasDrawn, bool showsWorld)
    {
        _hasShownWorld |= showsWorld;
        if (hasDrawn) _drawnAt = now;
        if (now - _drawnAt < IdleSeconds) return;

        // A preloaded picture becomes garbage only when it is uploaded, long after it was allocated.
        var churn = GC.GetTotalAllocatedBytes() + GpuTexture.UploadedImageBytes;
        var hasLeftWorld = _hasShownWorld && !showsWorld;
        if (churn - _churnAtCleanup < MinChurnBytes && !hasLeftWorld) return;
        _churnAtCleanup = churn;
        _hasShownWorld = false;
        Task.Run(static () =>
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            NativeHeap.Trim();
        });
    }
}

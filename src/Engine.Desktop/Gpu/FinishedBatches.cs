namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Frees what a software driver holds for batches that it has drawn: tens of megabytes of triangles, and render targets that are
/// long deleted. It does so only when another batch takes the same place, and the later places are taken only while the earlier
/// ones are busy. So a few tiny batches are queued behind each frame.
/// </summary>
internal sealed class FinishedBatches
{
    private const int Places = 4;

    /// <summary>A place that was not busy in one frame may be missed.</summary>
    private const int FramesUntilAllAreFree = 30;

    private GpuTarget? _target;
    private int _framesLeft;

    /// <summary>Call when a frame has been submitted, and before the wait for it.</summary>
    /// <param name="isSmall">The frame has only redrawn moving objects. After a second of these nothing is left to free.</param>
    public void Release(bool isSmall)
    {
        if (!isSmall) _framesLeft = FramesUntilAllAreFree;
        if (!Gl.IsSoftware || _framesLeft == 0) return;
        _framesLeft--;
        _target ??= new GpuTarget(1, 1, ColorFormat.Rgba8);
        _target.Begin();
        for (var place = 0; place < Places; place++)
        {
            Gl.ClearColor(default);
            Gl.Flush();
        }
    }
}

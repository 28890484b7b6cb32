namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Frees what a software driver holds for batches that it has drawn: tens of megabytes of triangles, and render targets that are
/// long deleted. It does so only when another batch takes the same place, and the later places are taken only while the earlier
/// ones are busy. So a few tiny batches are queued behind each frame. Leaving them out while only cars move saves a fifteenth of the
/// processor time, but holds up to 25 MB after a resize.
/// </summary>
internal sealed class FinishedBatches
{
    private const int Places = 4;

    private GpuTarget? _target;

    /// <summary>Call when a frame has been submitted, and before the wait for it.</summary>
    public void Release()
    {
        if (!Gl.IsSoftware) return;
        _target ??= new GpuTarget(1, 1, ColorFormat.Rgba8);
        _target.Begin();
        for (var place = 0; place < Places; place++)
        {
            Gl.ClearColor(default);
            Gl.Flush();
        }
    }
}

using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Intermediate render targets by name and size. They are kept between frames, including those of other quality levels, and
/// released when they have not been used for a while.
/// </summary>
internal sealed class TargetPool
{
    private const int KeptFrames = 900;

    /// <summary>
    /// Above this count only the last frame's targets are kept: while the window is being resized every frame has another size,
    /// and video memory would soon run out.
    /// </summary>
    private const int MaxTargets = 40;

    private readonly Dictionary<Key, Entry> _targets = [];
    private long _frame;

    public bool IsEmpty => _targets.Count == 0;

    /// <summary>Targets of different names are never shared; for the other parameters see <see cref="GpuTarget"/>.</summary>
    public GpuTarget Get(string name, PixelRect size, ColorFormat color, DepthFormat depth = DepthFormat.None, GpuTarget? depthOf = null)
    {
        var key = new Key(name, size, color, depthOf);
        if (!_targets.TryGetValue(key, out var entry)) _targets[key] = entry = new Entry(new GpuTarget(size.Width, size.Height, color, depth, depthOf));
        entry.LastUse = _frame;
        return entry.Target;
    }

    /// <summary>A framebuffer over the textures of this pool's other targets. It is released with the pool.</summary>
    public GpuTarget Share(string name, GpuTarget? depthOf, params ReadOnlySpan<GpuTarget> colorsOf)
    {
        var key = new Key(name, colorsOf[0].Rect, ColorFormat.None, colorsOf[0]);
        if (!_targets.TryGetValue(key, out var entry)) _targets[key] = entry = new Entry(new GpuTarget(depthOf, colorsOf));
        entry.LastUse = _frame;
        return entry.Target;
    }

    /// <summary>Call once a frame.</summary>
    public void ReleaseUnused(int keptFrames = KeptFrames)
    {
        _frame++;
        if (_targets.Count > MaxTargets) keptFrames = 1;
        foreach (var (key, entry) in _targets)
        {
            if (_frame - entry.LastUse <= keptFrames) continue;
            entry.Target.Release();
            _targets.Remove(key);
        }
    }

    public void Release()
    {
        foreach (var entry in _targets.Values) entry.Target.Release();
        _targets.Clear();
    }

    public void Release(string name)
    {
        foreach (var (key, entry) in _targets)
        {
            if (key.Name != name) continue;
            entry.Target.Release();
            _targets.Remove(key);
        }
    }

    private readonly record struct Key(string Name, PixelRect Size, ColorFormat Color, GpuTarget? DepthOf);

    private sealed class Entry(GpuTarget target)
    {
        public GpuTarget Target => target;

        public long LastUse { get; set; }
    }
}

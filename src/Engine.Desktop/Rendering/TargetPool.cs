using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Pictures for the steps between the world and the window. They are kept from frame to frame, also those of the quality
/// level that is not in use, and let go after a while, for instance when the window changed its size.
/// </summary>
internal sealed class TargetPool
{
    private const long KeptFrames = 900;

    /// <summary>
    /// With more than these only what the last frame used is kept: while the player pulls at the window's edge, every frame has
    /// another size, and the graphics card would soon be full.
    /// </summary>
    private const int Most = 40;

    private readonly Dictionary<Key, Kept> _targets = [];
    private readonly List<Key> _old = [];
    private long _frame;

    /// <param name="name">What it is for: two purposes never share a picture.</param>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="format">Of its colours.</param>
    /// <param name="keepsDepth">Has a depth of its own.</param>
    /// <param name="depthOf">Uses another picture's depth.</param>
    public GpuTarget Get(string name, int width, int height, PictureFormat format, bool keepsDepth = false, GpuTarget? depthOf = null)
    {
        var key = new Key(name, width, height, format, depthOf);
        if (!_targets.TryGetValue(key, out var kept))
        {
            var filter = format == PictureFormat.Float ? TextureFilter.Point : TextureFilter.Linear;
            _targets[key] = kept = new Kept(new GpuTarget(width, height, format, keepsDepth || depthOf is not null, filter, depthOf));
        }

        kept.LastUse = _frame;
        return kept.Target;
    }

    /// <summary>Once a frame.</summary>
    public void Tidy()
    {
        _frame++;
        var keptFrames = _targets.Count > Most ? 1 : KeptFrames;
        foreach (var (key, kept) in _targets)
            if (_frame - kept.LastUse > keptFrames) _old.Add(key);
        foreach (var key in _old)
        {
            _targets[key].Target.Release();
            _targets.Remove(key);
        }

        _old.Clear();
    }

    public void Release()
    {
        foreach (var kept in _targets.Values) kept.Target.Release();
        _targets.Clear();
    }

    // Quality levels differ in whose depth a picture uses.
    private readonly record struct Key(string Name, int Width, int Height, PictureFormat Format, GpuTarget? DepthOf);

    private sealed class Kept(GpuTarget target)
    {
        public GpuTarget Target => target;

        public long LastUse { get; set; }
    }
}

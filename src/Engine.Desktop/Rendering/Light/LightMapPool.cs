using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Light maps for cameras that see different layers, such as the town and a single house in a menu. With shared maps two such
/// cameras would redraw them for each other every frame.
/// </summary>
internal sealed class LightMapPool(GpuResources resources)
{
    private const int Capacity = 4;
    private const int SmallShadowSize = 1024;
    private const int SmallTargetWidth = 640;

    /// <summary>Most recently used first.</summary>
    private readonly List<(bool IsSmall, LightMaps Maps)> _recent = [];

    public bool IsEmpty => _recent.Count == 0;

    public LightMaps For(int layers, int targetWidth)
    {
        var isSmall = targetWidth <= SmallTargetWidth;
        for (var i = 0; i < _recent.Count; i++)
        {
            var known = _recent[i];
            if (known.Maps.Layers != layers || known.IsSmall != isSmall) continue;
            _recent.RemoveAt(i);
            _recent.Insert(0, known);
            return known.Maps;
        }

        if (_recent.Count == Capacity)
        {
            _recent[^1].Maps.Release();
            _recent.RemoveAt(Capacity - 1);
        }

        var maps = new LightMaps(resources, layers, isSmall ? SmallShadowSize : Gl.MaxTextureSize);
        _recent.Insert(0, (isSmall, maps));
        return maps;
    }

    public void Release()
    {
        foreach (var (_, maps) in _recent) maps.Release();
        _recent.Clear();
    }
}

using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Light maps for cameras that see different things, such as the town and a single house in the building menu. Without
/// them two cameras would make each other's maps anew in every frame.
/// </summary>
internal sealed class LightMapPool(Painter painter, PicturePass passes)
{
    private const int Most = 4;
    private const int SmallShadow = 1024;
    private const int SmallPicture = 640;

    private readonly List<(int Layers, bool IsSmall, LightMaps Maps)> _recent = [];

    public LightMaps For(CameraView view, int width)
    {
        var (layers, isSmall) = (view.Camera.LayerMask, width <= SmallPicture);
        for (var i = 0; i < _recent.Count; i++)
        {
            var known = _recent[i];
            if (known.Layers != layers || known.IsSmall != isSmall) continue;
            if (i == 0) return known.Maps;
            _recent.RemoveAt(i);
            _recent.Insert(0, known);
            return known.Maps;
        }

        if (_recent.Count == Most)
        {
            _recent[^1].Maps.Release();
            _recent.RemoveAt(Most - 1);
        }

        var maps = new LightMaps(painter, passes, isSmall ? SmallShadow : int.MaxValue);
        _recent.Insert(0, (layers, isSmall, maps));
        return maps;
    }

    public void Release()
    {
        foreach (var (_, _, maps) in _recent) maps.Release();
        _recent.Clear();
    }
}

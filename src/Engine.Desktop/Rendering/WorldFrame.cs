using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>The inputs of one image of the world.</summary>
/// <param name="View">The camera.</param>
/// <param name="Light">Sky and post effects.</param>
/// <param name="Maps">Shadow and top-down maps.</param>
/// <param name="Size">The size of the final image.</param>
internal readonly record struct WorldFrame(ViewState View, SceneLight Light, LightMaps Maps, PixelRect Size)
{
    public PixelRect Covering(in Bounds box) => PixelRect.Covering(box, View.ViewProjection, Size);

    /// <summary>The pixels covered by a box and by its shadow, on any ground down to <paramref name="depth"/> metres below it.</summary>
    public PixelRect CoveringShadow(in Bounds box, float depth)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < corners.Length; i++) corners[i] = box.Corner(i);
        return CoveringShadow(corners, Matrix4x4.Identity, depth);
    }

    /// <summary>The same for what lies between points.</summary>
    public PixelRect CoveringShadow(ReadOnlySpan<Vector3> points, in Matrix4x4 placement, float depth)
    {
        Span<Vector3> all = stackalloc Vector3[2 * points.Length];
        var lowest = float.MaxValue;
        for (var i = 0; i < points.Length; i++)
        {
            all[i] = Vector3.Transform(points[i], placement);
            lowest = Math.Min(lowest, all[i].Y);
        }

        for (var i = 0; i < points.Length; i++) all[points.Length + i] = Light.ShadowOf(all[i], lowest - depth);
        return PixelRect.Covering(all, View.ViewProjection, Size);
    }
}

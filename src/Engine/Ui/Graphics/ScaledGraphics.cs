using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Tracks graphics that are scaled relative to their canvas. While the scale is animating they are only stretched; once it
/// settles they are re-rasterized.
/// </summary>
internal static class ScaledGraphics
{
    private const int SettleFrames = 12;
    private const float Tolerance = 0.02f;
    private const float MinScale = 0.1f;

    private static readonly HostValue<List<Entry>> _scaling = new(static () => []);

    /// <summary>Called with the graphic's world matrix whenever it is batched.</summary>
    public static void Track(Graphic graphic, in Matrix4x4 toWorld, float canvasScale)
    {
        if (graphic.IsScaling || !graphic.IsPixelSnapped || Same(ScaleOf(toWorld) / canvasScale, graphic.OwnScale)) return;
        graphic.IsScaling = true;
        _scaling.Value.Add(new Entry(graphic, 0, 0));
    }

    /// <summary>Runs once per frame; only does work while a scale is changing.</summary>
    public static void Follow()
    {
        var scaling = _scaling.Value;
        for (var i = scaling.Count - 1; i >= 0; i--)
        {
            var (graphic, last, stableFrames) = scaling[i];
            var scale = graphic is { IsRunning: true, Canvas: { } canvas } ? ScaleOf(graphic.Rectangle.ToWorld) / canvas.PixelsPerUnit : 0;
            if (scale >= MinScale && (!Same(scale, last) || stableFrames < SettleFrames))
            {
                scaling[i] = new Entry(graphic, scale, Same(scale, last) ? stableFrames + 1 : 0);
                continue;
            }

            graphic.IsScaling = false;
            scaling.RemoveAt(i);
            if (scale < MinScale || Same(scale, graphic.OwnScale)) continue;
            graphic.OwnScale = Same(scale, 1) ? 1 : scale;
            graphic.MarkVerticesDirty();
        }
    }

    private static float ScaleOf(in Matrix4x4 toWorld) => new Vector3(toWorld.M21, toWorld.M22, toWorld.M23).Length();

    private static bool Same(float a, float b) => MathF.Abs(a - b) <= Tolerance * b;

    private readonly record struct Entry(Graphic Graphic, float Scale, int StableFrames);
}

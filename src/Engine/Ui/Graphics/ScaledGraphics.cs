using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Graphics that are scaled against their canvas. While the scale moves their letters and drawings are only stretched; once
/// it rests they are made anew for it.
/// </summary>
internal static class ScaledGraphics
{
    private const int RestFrames = 12;
    private const float Tolerance = 0.02f;
    private const float Smallest = 0.1f;

    private static readonly HostValue<List<Entry>> _scaling = new(static () => []);

    /// <summary>Called whenever the graphic is drawn anew, with its place in the world.</summary>
    public static void Look(Graphic graphic, in Matrix4x4 place, float canvasScale)
    {
        if (graphic.IsScaling || !graphic.StandsOnPixels || Same(ScaleOf(place) / canvasScale, graphic.OwnScale)) return;
        graphic.IsScaling = true;
        _scaling.Value.Add(new Entry(graphic, 0, 0));
    }

    /// <summary>Once a frame; there is work only while something moves.</summary>
    public static void Follow()
    {
        var scaling = _scaling.Value;
        for (var i = scaling.Count - 1; i >= 0; i--)
        {
            var (graphic, last, rested) = scaling[i];
            var scale = graphic is { IsRunning: true, Canvas: { } canvas } ? ScaleOf(graphic.Rectangle.ToWorld) / canvas.PixelsPerUnit : 0;
            if (scale >= Smallest && (!Same(scale, last) || rested < RestFrames))
            {
                scaling[i] = new Entry(graphic, scale, Same(scale, last) ? rested + 1 : 0);
                continue;
            }

            graphic.IsScaling = false;
            scaling.RemoveAt(i);
            if (scale < Smallest || Same(scale, graphic.OwnScale)) continue;
            graphic.OwnScale = Same(scale, 1) ? 1 : scale;
            graphic.MarkVerticesDirty();
        }
    }

    private static float ScaleOf(in Matrix4x4 place) => new Vector3(place.M21, place.M22, place.M23).Length();

    private static bool Same(float a, float b) => MathF.Abs(a - b) <= Tolerance * b;

    private readonly record struct Entry(Graphic Graphic, float Scale, int Rested);
}

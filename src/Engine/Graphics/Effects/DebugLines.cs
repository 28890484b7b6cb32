using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Draws debug lines in the world, with a constant screen width. Disabled in the Release flavour.</summary>
public sealed class DebugLines : IDrawListContributor
{
    /// <summary>As a fraction of the distance from the camera.</summary>
    private const float Thickness = 0.002f;

    private static readonly HostValue<DebugLines> _current = new(static () => new DebugLines());

    private readonly List<Line> _lines = [];
    private readonly bool _areShown = EngineHost.Current.Services.Flavour != BuildFlavour.Release;
    private Material? _material;

    private DebugLines()
    {
        if (!_areShown) return;
        DrawListContributors.Current.Add(this);
        EngineHost.Current.AddStep(FrameStep.End, () => _lines.RemoveAll(static line => line.End <= Time.ExactSeconds));
    }

    /// <param name="from">The start, in world space.</param>
    /// <param name="to">The end, in world space.</param>
    /// <param name="color">The line's colour.</param>
    /// <param name="seconds">How long the line stays; 0 for this frame only.</param>
    public static void Draw(Vector3 from, Vector3 to, Color color, float seconds = 0)
    {
        var current = _current.Value;
        if (current._areShown) current._lines.Add(new Line(from, to, color, Time.ExactSeconds + seconds));
    }

    /// <summary>Removes the lines that are still shown, such as an old version of the same drawing.</summary>
    public static void Clear() => _current.Value._lines.Clear();

    public void AddTo(CameraView view)
    {
        // An overlay draws the interface, which has nothing to do with positions in the world.
        if (_lines.Count == 0 || view.Camera.RenderKind == CameraKind.Overlay) return;
        if (EngineObject.IsMissing(_material)) _material = Billboards.NewMaterial(null, isRibbon: true);
        view.List.AddMany(Billboards.Quad, _material, _lines.Count, 0, out var placements, out var tints);
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            var middle = (line.From + line.To) / 2;
            var sight = middle - view.Position;
            var across = Vectors.Normalize(Vector3.Cross(line.To - line.From, sight)) * (sight.Length() * Thickness);
            placements[i] = Billboards.Place(middle, across, line.To - line.From);
            tints[i] = line.Color.ToVector();
        }
    }

    private readonly record struct Line(Vector3 From, Vector3 To, Color Color, double End);
}

/*
 * Keeps a list of timestamped positions, oldest first, and draws a quad from each one to the next.
 * The late update drops expired points and records new ones; drawing only reads them, and computes
 * fading from the same clock.
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A fading trail behind a moving object. Disabling it clears the trail.</summary>
public sealed class TrailRenderer : Renderer, IDrawListContributor
{
    /// <summary>The distance after which a new segment starts, in trail widths.</summary>
    private const float SegmentLength = 0.4f;

    [Authored] private float _seconds = 0.6f;
    [Authored] private float _width = 0.3f;
    [Authored] private Color _color = Color.White;
    private readonly List<(Vector3 At, double Time)> _points = [];
    private Material? _standard;

    public void AddTo(CameraView view)
    {
        if (_points.Count == 0 || (view.Camera.LayerMask & (1 << Owner.Layer)) == 0) return;
        if (IsMissing(_standard)) _standard = Billboards.NewMaterial(null, isRibbon: true);
        view.List.AddMany(Billboards.Quad, Material ?? _standard, _points.Count, Vector3.Distance(view.Position, Transform.Position),
            out var placements, out var tints);
        for (var i = 0; i < _points.Count; i++)
        {
            var (at, time) = _points[i];
            // The newest point connects to the object's current position, so the trail stays
            // attached between recorded points.
            var next = i + 1 < _points.Count ? _points[i + 1].At : Transform.Position;
            // Falls from 1 to 0 over the point's life and scales both width and alpha: at 0.15 of
            // 0.6 seconds it is 0.75.
            var fresh = 1 - Floats.Clamp01((float)(Time.ExactSeconds - time) / _seconds);
            // Perpendicular to both the segment and the line of sight, which turns the ribbon's
            // flat side to the camera.
            var across = Vectors.Normalize(Vector3.Cross(next - at, view.Position - at)) * (_width * fresh);
            placements[i] = Billboards.Place((at + next) / 2, across, next - at);
            tints[i] = _color.ToVector() * new Vector4(1, 1, 1, fresh);
        }
    }

    protected override void OnEnabled() => DrawListContributors.Current.Add(this);

    protected override void OnDisabled()
    {
        DrawListContributors.Current.Remove(this);
        _points.Clear();
    }

    protected override void OnLateUpdate()
    {
        // Points are in order of age, so the count can stop at the first one young enough.
        var old = 0;
        while (old < _points.Count && Time.ExactSeconds - _points[old].Time > _seconds) old++;
        _points.RemoveRange(0, old);
        var at = Transform.Position;
        // With a width of 0.3, a new point needs more than 0.12 units of movement. An empty list
        // gets one at once, even at rest.
        if (_points.Count == 0 || Vector3.Distance(_points[^1].At, at) > _width * SegmentLength) _points.Add((at, Time.ExactSeconds));
    }

    protected override void OnAppearanceChanged()
    {
    }
}

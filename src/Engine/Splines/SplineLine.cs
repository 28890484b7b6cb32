using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>
/// A spline in the scene: an area's outline, a road's course. Its object stands at the origin, so that the points are
/// places in the world.
/// </summary>
public sealed class SplineLine : Component
{
    [Authored] private List<Vector3> _points = [];
    [Authored] private bool _isClosed;
    [Authored] private bool _isStraight;
    private Spline? _spline;

    public Spline Spline => _spline ??= Create();

    private Spline Create()
    {
        var spline = new Spline { Closed = _isClosed, Straight = _isStraight };
        foreach (var point in _points)
            spline.Add(point);
        return spline;
    }
}

using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>
/// A spline component, such as an area outline or a road. Its object stays at the origin, so the points are world positions.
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

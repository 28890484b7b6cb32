using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Graphics;

/// <summary>Takes its object round a closed course at an even speed, nose ahead: a ferry, a sailing boat. The height stays.</summary>
public sealed class Travelling : Component
{
    /// <summary>Places in the world through which the course runs smoothly.</summary>
    [Authored] private List<Vector3> _course = [];

    /// <summary>Metres a second.</summary>
    [Authored] private float _speed = 2.5f;

    private readonly Spline _line = new() { Closed = true };
    private float _along;

    protected override void OnStarted()
    {
        foreach (var place in _course) _line.Add(place);
        _along = _line.DistanceAt(_line.Nearest(Transform.Position, out _));
    }

    protected override void OnUpdate()
    {
        if (_line.Count < 3) return;
        _along = (_along + _speed * Time.Delta) % _line.Length;
        var share = _along / _line.Length;
        var place = _line.PositionAt(share) with { Y = Transform.Position.Y };
        Transform.SetPositionAndRotation(place, Rotations.Look(_line.TangentAt(share) with { Y = 0 }));
    }
}

using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Graphics;

/// <summary>Moves its object along a closed path at constant speed and height, facing forward. Used for boats.</summary>
public sealed class Travelling : Component
{
    /// <summary>The world positions that the path passes through.</summary>
    [Authored] private List<Vector3> _path = [];

    /// <summary>Metres per second.</summary>
    [Authored] private float _speed = 2.5f;

    private readonly Spline _line = new() { Closed = true };
    private float _distance;

    protected override void OnStarted()
    {
        foreach (var position in _path) _line.Add(position);
        _distance = _line.DistanceAt(_line.Nearest(Transform.Position, out _));
    }

    protected override void OnUpdate()
    {
        if (_line.Count < 3) return;
        _distance = (_distance + _speed * Time.Delta) % _line.Length;
        var fraction = _distance / _line.Length;
        var position = _line.PositionAt(fraction) with { Y = Transform.Position.Y };
        Transform.SetPositionAndRotation(position, Rotations.Look(_line.TangentAt(fraction) with { Y = 0 }));
    }
}

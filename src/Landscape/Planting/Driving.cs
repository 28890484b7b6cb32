using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Drives its object along the nearest street of the ancestor <see cref="PlantedLand"/>, in the direction in which it was placed.
/// It disappears at the land's edge and re-enters at the other end.
/// </summary>
public sealed class Driving : Component
{
    private const float Lane = 1.75f;
    private const float Sampling = 2;

    // The distance over which it shrinks and grows at the ends.
    private const float Exit = 3.5f;

    /// <summary>Metres per second. All vehicles in one lane need the same speed.</summary>
    [Authored] private float _speed = 4;

    private readonly Spline _line = new();
    private float _along;
    private Vector3 _scale;

    protected override void OnStarted()
    {
        if (Owner.GetComponentInParent<PlantedLand>()?.Shape is not { Streets.Count: > 0 } shape)
        {
            EngineLog.Error("There is no street to drive on.", this);
            return;
        }

        var street = shape.Streets.MinBy(line => MathF.Abs(line.SignedDistance(Transform.Position, out _)))!;
        var isForward = Vector3.Dot(street.TangentAt(street.Nearest(Transform.Position, out _)), Transform.Forward) >= 0;
        for (var along = 0f; along <= street.Length; along += Sampling)
        {
            var fraction = (isForward ? along : street.Length - along) / street.Length;
            var ahead = street.TangentAt(fraction) * (isForward ? 1 : -1);
            var position = street.PositionAt(fraction) + Vector3.Cross(Vector3.UnitY, ahead) * Lane;
            if (shape.ToEdge(position) < 0)
                _line.Add(position with { Y = Ground.HeightAt(position) + StreetSection.AsphaltLift });
        }

        _scale = Transform.LocalScale;
        _along = _line.DistanceAt(_line.Nearest(Transform.Position, out _));
    }

    protected override void OnUpdate()
    {
        if (_line.Count < 2) return;
        _along = (_along + _speed * Time.Delta) % _line.Length;
        var fraction = _along / _line.Length;
        Transform.SetPositionAndRotation(_line.PositionAt(fraction), Rotations.Look(_line.TangentAt(fraction)));
        Transform.LocalScale = _scale * Math.Clamp(MathF.Min(_along, _line.Length - _along) / Exit, 0.01f, 1);
    }
}

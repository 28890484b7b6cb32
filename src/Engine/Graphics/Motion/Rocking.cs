using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Lets its object drift and rock about the place where it was put, as boats do.</summary>
public sealed class Rocking : Component
{
    [Authored] private Vector3 _drift = new(0.35f, 0.05f, 0.35f);

    /// <summary>Degrees about each axis.</summary>
    [Authored] private Vector3 _tilt = new(1.5f, 4, 2.5f);

    /// <summary>Seconds of a whole swing.</summary>
    [Authored] private float _period = 7;

    private Vector3 _place;
    private Quaternion _rotation;
    private float _phase;

    protected override void OnStarted()
    {
        (_place, _rotation) = (Transform.LocalPosition, Transform.LocalRotation);
        _phase = _place.X * 0.7f + _place.Z;
    }

    protected override void OnUpdate()
    {
        var beat = (float)(Time.ExactSeconds * MathF.Tau / _period % (MathF.Tau * 1000)) + _phase;
        var swing = new Vector3(MathF.Sin(beat), MathF.Sin(beat * 0.61f + 1), MathF.Cos(beat * 0.83f));
        Transform.LocalPosition = _place + _drift * swing;
        Transform.LocalRotation = _rotation * Rotations.Euler(_tilt * swing);
    }
}

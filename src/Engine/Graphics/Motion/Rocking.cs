using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Makes its object drift and rock around its initial position, like a boat.</summary>
public sealed class Rocking : Component
{
    [Authored] private Vector3 _drift = new(0.35f, 0.05f, 0.35f);

    /// <summary>Degrees about each axis.</summary>
    [Authored] private Vector3 _tilt = new(1.5f, 4, 2.5f);

    /// <summary>Seconds per full swing.</summary>
    [Authored] private float _period = 7;

    private Vector3 _origin;
    private Quaternion _rotation;
    private float _phase;

    protected override void OnStarted()
    {
        (_origin, _rotation) = (Transform.LocalPosition, Transform.LocalRotation);
        _phase = _origin.X * 0.7f + _origin.Z;
    }

    protected override void OnUpdate()
    {
        var angle = (float)(Time.ExactSeconds * MathF.Tau / _period % (MathF.Tau * 1000)) + _phase;
        var swing = new Vector3(MathF.Sin(angle), MathF.Sin(angle * 0.61f + 1), MathF.Cos(angle * 0.83f));
        Transform.LocalPosition = _origin + _drift * swing;
        Transform.LocalRotation = _rotation * Rotations.Euler(_tilt * swing);
    }
}

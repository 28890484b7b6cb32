using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Places a camera at a fixed distance and angle from a focus point, for non-interactive scenes.</summary>
public sealed class OrbitView : Component
{
    [Authored] private Vector3 _focus;

    /// <summary>Degrees, positive looks down.</summary>
    [Authored] private float _pitch = 35;

    [Authored] private float _yaw = -24;
    [Authored] private float _distance = 200;

    protected override void OnCreated()
    {
        var rotation = Rotations.Euler(_pitch, _yaw, 0);
        Transform.SetPositionAndRotation(_focus - Vector3.Transform(Vector3.UnitZ, rotation) * _distance, rotation);
    }
}

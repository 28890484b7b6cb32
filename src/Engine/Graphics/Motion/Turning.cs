using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Turns its object without end: the sails of a mill, a carousel.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees a second about each axis of the object.</summary>
    [Authored] private Vector3 _speed = new(0, 0, 12);

    /// <summary>What turns; the object itself unless a part of it is named.</summary>
    [Authored] private SceneObject? _part;

    protected override void OnUpdate()
    {
        var turning = IsMissing(_part) ? Transform : _part.Transform;
        turning.LocalRotation = Quaternion.Normalize(turning.LocalRotation * Rotations.Euler(_speed * Time.Delta));
    }
}

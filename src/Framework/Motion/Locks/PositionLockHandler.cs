/*
 * Reads the position in each late update, swaps in the authored value on every frozen axis and
 * writes the result back in the same space.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Resets chosen coordinates of its object's position in the late update, after everything else has moved it.</summary>
public sealed class PositionLockHandler : Component
{
    [Authored] private bool _useLocalPosition;
    [Authored] private bool _freezeX;
    [Authored] private float _staticXPosition;
    [Authored] private bool _freezeY;
    [Authored] private float _staticYPosition;
    [Authored] private bool _freezeZ;
    [Authored] private float _staticZPosition;

    protected override void OnLateUpdate()
    {
        if (_useLocalPosition) Transform.LocalPosition = Freeze(Transform.LocalPosition);
        else Transform.Position = Freeze(Transform.Position);
    }

    /// <summary>
    /// Axes that are not frozen pass through: with only _freezeY set and _staticYPosition at 2, (5,
    /// 7, 1) becomes (5, 2, 1).
    /// </summary>
    private Vector3 Freeze(Vector3 position) => new(
        _freezeX ? _staticXPosition : position.X,
        _freezeY ? _staticYPosition : position.Y,
        _freezeZ ? _staticZPosition : position.Z);
}

/*
 * Captures Euler angles in Lock and writes them back in each late update while IsLocked is true,
 * using _useLocalRotation to pick the space both times.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Restores, in the late update, the rotation that its object had when it was locked.</summary>
public sealed class RotationLockHandler : Component
{
    [Authored] private bool _lockOnAwake = true;
    [Authored] private bool _useLocalRotation;
    [Authored] private Vector3 _lockedRotation;

    /// <summary>
    /// Setting this directly captures no rotation and leaves Enabled as it is, unlike Lock.
    /// </summary>
    public bool IsLocked { get; set; }

    public void Lock(bool locked)
    {
        IsLocked = locked;
        Enabled = locked;
        if (locked) _lockedRotation = _useLocalRotation ? Transform.LocalEuler : Transform.Euler;
    }

    /// <summary>
    /// With _lockOnAwake false, this call disables the component.
    /// </summary>
    protected override void OnCreated() => Lock(_lockOnAwake);

    protected override void OnLateUpdate()
    {
        if (!IsLocked) return;
        if (_useLocalRotation) Transform.LocalEuler = _lockedRotation;
        else Transform.Euler = _lockedRotation;
    }
}

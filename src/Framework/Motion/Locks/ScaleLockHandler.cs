using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Restores, in the late update, the local scale that its object had when it was locked.</summary>
public sealed class ScaleLockHandler : Component
{
    [Authored] private bool _lockOnAwake = true;
    [Authored] private Vector3 _lockedScale;

    public bool IsLocked { get; set; }

    public void Lock(bool locked)
    {
        IsLocked = locked;
        Enabled = locked;
        if (locked) _lockedScale = Transform.LocalScale;
    }

    protected override void OnCreated() => Lock(_lockOnAwake);

    protected override void OnLateUpdate()
    {
        if (IsLocked) Transform.LocalScale = _lockedScale;
    }
}

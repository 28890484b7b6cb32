using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Points its object's forward axis at a camera.</summary>
public class RotateToCameraController : Component
{
    private const float HalfTurn = 180;

    [Authored] private string _cameraTag = "";
    [Authored] private UpdateType _updateBehaviour;

    /// <summary>Additional half turns about the object's own axes, each from -1 to 1.</summary>
    [Authored] private float _alignmentX;
    [Authored] private float _alignmentY;
    [Authored] private float _alignmentZ;

    private Transform? _targetTransform;

    /// <summary>When the object is rotated towards the camera.</summary>
    public enum UpdateType
    {
        OnStart = 0,
        OnEnable = 1,
        OnUpdate = 2,
        Manual = 3,
    }

    /// <summary>Turns the object if the update type is the authored one or <see cref="UpdateType.Manual"/>.</summary>
    public virtual void UpdateCamera(UpdateType update)
    {
        if (update != UpdateType.Manual && update != _updateBehaviour) return;
        if (IsMissing(_targetTransform)) _targetTransform = GetTargetTransform();
        if (_targetTransform is null || Vectors.Same(_targetTransform.Position, Transform.Position)) return;
        Transform.Rotation = Facing.Look(_targetTransform.Position - Transform.Position)
            * Rotations.Around(Vectors.Right, _alignmentX * HalfTurn)
            * Rotations.Around(Vectors.Up, _alignmentY * HalfTurn)
            * Rotations.Around(Vectors.Forward, _alignmentZ * HalfTurn);
    }

    public Transform? GetTargetTransform() => FindCamera()?.Transform;

    public Camera? FindCamera() => Facing.FindCamera(_cameraTag);

    protected override void OnCreated() => _targetTransform = GetTargetTransform();

    protected override void OnStarted() => UpdateCamera(UpdateType.OnStart);

    protected override void OnEnabled() => UpdateCamera(UpdateType.OnEnable);

    protected override void OnUpdate() => UpdateCamera(UpdateType.OnUpdate);
}

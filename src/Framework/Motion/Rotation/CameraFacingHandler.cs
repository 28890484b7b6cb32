using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>A billboard: aligns one axis of its object with a camera's view direction, or with the direction to the camera.</summary>
public class CameraFacingHandler : Component
{
    [Authored] private string _cameraTag = "";
    [Authored] private bool _useDistanceVector;
    [Authored] private bool _setXDistanceToZero;
    [Authored] private bool _setYDistanceToZero;
    [Authored] private bool _setZDistanceToZero;
    [Authored] private bool _useLocalSpaceDirection;
    [Authored] private UpdateType _updateBehaviour;
    [Authored] private Axis _forwardAxis = Axis.PositiveZ;

    /// <summary>Roll about the facing direction, in degrees.</summary>
    [Authored] private float _forwardAxisRotation;

    /// <summary>0 keeps the initial rotation, 1 faces fully.</summary>
    [Authored] private float _rotationFactor = 1;

    private Camera? _targetCamera;
    private bool _hadCameraOnCreation;
    private Quaternion _startQuaternion = Quaternion.Identity;

    /// <summary>When the object is rotated towards the camera.</summary>
    public enum UpdateType
    {
        OnStart = 0,
        OnEnable = 1,
        OnUpdate = 2,
        OnManualCall = 3,
    }

    /// <summary>A signed local axis of the object.</summary>
    public enum Axis
    {
        PositiveX = 0,
        PositiveY = 1,
        PositiveZ = 2,
        NegativeX = 3,
        NegativeY = 4,
        NegativeZ = 5,
    }

    private Quaternion AxisCorrection => _forwardAxis switch
    {
        Axis.PositiveX => Rotations.Around(Vectors.Up, -90),
        Axis.PositiveY => Rotations.Around(Vectors.Right, 90),
        Axis.NegativeX => Rotations.Around(Vectors.Up, 90),
        Axis.NegativeY => Rotations.Around(Vectors.Right, -90),
        Axis.NegativeZ => Rotations.Around(Vectors.Up, 180),
        _ => Quaternion.Identity,
    };

    /// <summary>Without a camera it only looks for one; the object turns on the next call.</summary>
    public virtual void UpdateCamera()
    {
        if (IsMissing(_targetCamera))
        {
            FindCamera();
            return;
        }

        var facing = _useDistanceVector ? DistanceVectorDirectionRotation() : CameraDirectionRotation();
        var target = facing * Rotations.Around(Vectors.Forward, -_forwardAxisRotation) * AxisCorrection;
        Transform.Rotation = Rotations.Slerp(_startQuaternion, target, _rotationFactor);
    }

    public void CallUpdateCamera() => UpdateCameraOn(UpdateType.OnManualCall);

    public void FindCamera() => _targetCamera = Facing.FindCamera(_cameraTag);

    /// <summary>Turns the object towards the camera and returns its new rotation.</summary>
    public Quaternion DistanceVectorDirectionRotation()
    {
        if (IsMissing(_targetCamera)) return Transform.Rotation;
        var toCamera = _targetCamera.Transform.Position - Transform.Position;
        if (_useLocalSpaceDirection) toCamera = _targetCamera.Transform.InverseDirection(toCamera);
        if (_setXDistanceToZero) toCamera.X = 0;
        if (_setYDistanceToZero) toCamera.Y = 0;
        if (_setZDistanceToZero) toCamera.Z = 0;

        // Without a direction the current rotation would accumulate the roll and axis correction again on every call.
        Transform.Rotation = Vectors.Same(toCamera, Vector3.Zero) ? _startQuaternion : Facing.Look(toCamera);
        return Transform.Rotation;
    }

    public Quaternion CameraDirectionRotation() => IsMissing(_targetCamera) ? Transform.Rotation : _targetCamera.Transform.Rotation;

    protected override void OnCreated()
    {
        _startQuaternion = Transform.Rotation;
        FindCamera();
        _hadCameraOnCreation = _targetCamera is not null;
        UpdateCamera();
    }

    /// <summary>A camera of the same scene registers only when it is enabled, which is after this component's creation.</summary>
    protected override void OnStarted()
    {
        if (_hadCameraOnCreation) return;
        FindCamera();
        UpdateCamera();
    }

    protected override void OnEnabled() => UpdateCameraOn(UpdateType.OnEnable);

    protected override void OnUpdate() => UpdateCameraOn(UpdateType.OnUpdate);

    private void UpdateCameraOn(UpdateType occasion)
    {
        if (_updateBehaviour == occasion) UpdateCamera();
    }
}

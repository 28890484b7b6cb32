using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>A motion that moves its object and can turn it towards its way. Subclasses supply the route.</summary>
public abstract class PositionalMotionController : ProgressMotionController
{
    private const float MinDirectionSquared = 1e-10f;

    [Authored] private MotionControllerMode _mode;
    [Authored] private MotionControllerDurationType _durationType;
    [Authored] private OrientationType _orientation;
    [Authored] private bool _flipWhenReversed;
    [Authored] private float _orientationAngle;
    [Authored] private float _directionCheckDistance = 0.001f;
    [Authored] private float _normalizedStartOffset;

    /// <summary>What happens when the motion reaches its end.</summary>
    public enum MotionControllerMode
    {
        Once = 0,
        Loop = 1,
        PingPong = 2,
    }

    /// <summary>Whether a run has a fixed duration or a fixed speed.</summary>
    public enum MotionControllerDurationType
    {
        Duration = 0,
        Speed = 1,
    }

    /// <summary>Whether the object keeps its rotation or faces along its motion.</summary>
    public enum OrientationType
    {
        Original = 0,
        Adapted = 1,
    }

    public MotionControllerMode Mode { get => _mode; set => _mode = value; }

    public MotionControllerDurationType DurationType { get => _durationType; set => _durationType = value; }

    public OrientationType Orientation { get => _orientation; set => _orientation = value; }

    public bool FlipWhenReversed { get => _flipWhenReversed; set => _flipWhenReversed = value; }

    public float OrientationAngle { get => _orientationAngle; set => _orientationAngle = value; }

    public float DirectionCheckDistance { get => _directionCheckDistance; set => _directionCheckDistance = value; }

    public float NormalizedStartOffset { get => _normalizedStartOffset; set => _normalizedStartOffset = value; }

    protected override bool IsRepeating => _mode is MotionControllerMode.Loop or MotionControllerMode.PingPong;

    protected override bool IsAlternating => _mode == MotionControllerMode.PingPong;

    /// <summary>The length of one run.</summary>
    public abstract float GetMotionDistance();

    /// <summary>Places the object for the current progress.</summary>
    public abstract void UpdatePosition();

    /// <summary>The unit direction towards increasing progress, or zero.</summary>
    public abstract Vector3 GetDirection();

    /// <summary>Returns to the start offset without firing events or changing the play state.</summary>
    public void ResetMotion()
    {
        TotalDuration = CalculateTotalDuration();
        JumpTo(_normalizedStartOffset);
    }

    public void SkipMotionToEnd() => JumpTo(1);

    public void SetMode(MotionControllerMode mode) => _mode = mode;

    public override float CalculateTotalDuration() => _durationType switch
    {
        MotionControllerDurationType.Duration => Duration,
        MotionControllerDurationType.Speed when Speed != 0 => GetMotionDistance() / Speed,
        _ => NoDuration,
    };

    public Vector3 GetSpeed() => GetDirection() * GetSpeedMagnitude();

    public float GetSpeedMagnitude() => _durationType switch
    {
        MotionControllerDurationType.Duration when Duration != 0 => GetMotionDistance() / Duration,
        MotionControllerDurationType.Speed => Speed,
        _ => 0,
    };

    /// <summary>On the way back the object reverses, unless <see cref="FlipWhenReversed"/> turns it to face its travel.</summary>
    public void UpdateOrientation()
    {
        if (_orientation == OrientationType.Original) return;
        if (_orientation != OrientationType.Adapted)
        {
            QuendelLogger.Instance.Warn(
                "Case OrientationType == {0} is not handled in PositionalMotionController.UpdateOrientation. Orientation was not updated",
                _orientation);
            return;
        }

        var direction = GetDirection();
        if (direction.LengthSquared() < MinDirectionSquared) return;
        if (IsReverse && _flipWhenReversed) direction = -direction;
        Transform.Rotation = Facing.Look(direction) * Rotations.Around(Vectors.Up, _orientationAngle);
    }

    protected override void OnStarted()
    {
        TotalDuration = CalculateTotalDuration();
        CurrentDuration = TotalDuration * _normalizedStartOffset;
        if (TotalDuration >= 0) base.OnStarted();
    }

    protected override void UpdateObject()
    {
        UpdatePosition();
        UpdateOrientation();
    }

    /// <summary>The progress slightly ahead, for finding the direction.</summary>
    protected float GetLookAheadProgress()
    {
        var ahead = GetProgress() + _directionCheckDistance;
        return Floats.Clamp01(_mode == MotionControllerMode.Loop ? ahead % 1 : ahead);
    }

    private void JumpTo(float progress)
    {
        IsReverse = false;
        CurrentDuration = TotalDuration * progress;
        UpdateObject();
    }
}

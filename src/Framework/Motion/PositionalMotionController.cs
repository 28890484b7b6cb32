using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Timing, direction, orientation and events of a motion that moves its object. Subclasses supply the route.</summary>
public abstract class PositionalMotionController : MotionController
{
    private const float MinDirectionSquared = 1e-10f;

    [Authored] private MotionControllerMode _mode;
    [Authored] private MotionControllerDurationType _durationType;
    [Authored] private float _duration = 1;
    [Authored] private float _speed = 1;
    [Authored] private OrientationType _orientation;
    [Authored] private bool _flipWhenReversed;
    [Authored] private float _orientationAngle;
    [Authored] private List<MotionControllerEvent> _events = [];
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

    public float Duration { get => _duration; set => _duration = value; }

    public float Speed { get => _speed; set => _speed = value; }

    public OrientationType Orientation { get => _orientation; set => _orientation = value; }

    public bool FlipWhenReversed { get => _flipWhenReversed; set => _flipWhenReversed = value; }

    public float OrientationAngle { get => _orientationAngle; set => _orientationAngle = value; }

    public float DirectionCheckDistance { get => _directionCheckDistance; set => _directionCheckDistance = value; }

    public float NormalizedStartOffset { get => _normalizedStartOffset; set => _normalizedStartOffset = value; }

    public List<MotionControllerEvent> Events => _events;

    public float PreviousProgress { get; set; }

    public bool IsReverse { get; private set; }

    /// <summary>The length of one run.</summary>
    public abstract float GetMotionDistance();

    /// <summary>Places the object for the current progress.</summary>
    public abstract void UpdatePosition();

    /// <summary>The unit direction towards increasing progress, or zero.</summary>
    public abstract Vector3 GetDirection();

    public abstract void InvokeEvents(float progress);

    /// <summary>Plays from the current time, in the current direction. Does nothing without a valid duration.</summary>
    public override void StartMotion()
    {
        TotalDuration = CalculateTotalDuration();
        if (TotalDuration >= 0) IsPlaying = true;
    }

    public override void StopMotion() => IsPlaying = false;

    public override void ContinueMotion() => IsPlaying = true;

    /// <summary>Turns back from the current position.</summary>
    public virtual void ReverseMotion()
    {
        CurrentDuration = TotalDuration - CurrentDuration;
        IsReverse = !IsReverse;
    }

    public override void UpdateMotion(float deltaTime)
    {
        MotionProgress.Advance(this, deltaTime);
        var progress = GetProgress();
        ApplyProgress();
        if (IsReverse ? progress <= 0 : progress >= 1) Restart();
    }

    public virtual void Restart()
    {
        CurrentDuration = 0;
        if (_mode == MotionControllerMode.PingPong) IsReverse = !IsReverse;
        if (_mode is MotionControllerMode.Loop or MotionControllerMode.PingPong) StartMotion();
        else StopMotion();
    }

    /// <summary>Places the object first, so that event listeners see it at its new position.</summary>
    public void ApplyProgress()
    {
        var progress = GetProgress();
        UpdatePosition();
        UpdateOrientation();
        InvokeEvents(progress);
        PreviousProgress = progress;
    }

    /// <summary>Returns to the start offset without firing events or changing the play state.</summary>
    public void ResetMotion()
    {
        TotalDuration = CalculateTotalDuration();
        JumpTo(_normalizedStartOffset);
    }

    public void SkipMotionToEnd() => JumpTo(1);

    public void SetMode(MotionControllerMode mode) => _mode = mode;

    /// <param name="progress">Clamped to 0..1.</param>
    /// <param name="reverseAutomatically">Turns around if the new progress lies behind the object.</param>
    /// <param name="isReverseMovement">The direction to take otherwise.</param>
    public void SetProgress(float progress, bool reverseAutomatically, bool isReverseMovement)
    {
        var wentBack = MotionProgress.Seek(this, progress, IsReverse);
        if (reverseAutomatically ? wentBack : IsReverse != isReverseMovement) ReverseMotion();
        ApplyProgress();
    }

    public float GetProgress() => GetProgress(CurrentDuration, TotalDuration);

    public float GetProgress(float currentDuration, float totalDuration) => MotionProgress.Of(currentDuration, totalDuration, IsReverse);

    /// <summary>Seconds, or -1 if there is no valid duration.</summary>
    public float CalculateTotalDuration() => _durationType switch
    {
        MotionControllerDurationType.Duration => _duration,
        MotionControllerDurationType.Speed when _speed != 0 => GetMotionDistance() / _speed,
        _ => MotionProgress.NoDuration,
    };

    public Vector3 GetSpeed() => GetDirection() * GetSpeedMagnitude();

    public float GetSpeedMagnitude() => _durationType switch
    {
        MotionControllerDurationType.Duration when _duration != 0 => GetMotionDistance() / _duration,
        MotionControllerDurationType.Speed => _speed,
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
        UpdatePosition();
        UpdateOrientation();
    }
}

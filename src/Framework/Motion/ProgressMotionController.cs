using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>
/// Base of the motions that run from one state to another: their clock, direction, repeats and events. Subclasses apply the progress
/// to the object.
/// </summary>
public abstract class ProgressMotionController : MotionController
{
    protected const float NoDuration = -1;

    [Authored] private float _duration = 1;
    [Authored] private float _speed = 1;
    [Authored] private List<MotionControllerEvent> _events = [];

    public float Duration { get => _duration; set => _duration = value; }

    public float Speed { get => _speed; set => _speed = value; }

    public List<MotionControllerEvent> Events => _events;

    public float PreviousProgress { get; set; }

    public bool IsReverse { get; protected set; }

    /// <summary>Whether another run follows the current one.</summary>
    protected abstract bool IsRepeating { get; }

    /// <summary>Whether the next run leads back.</summary>
    protected abstract bool IsAlternating { get; }

    /// <summary>Seconds, or -1 if there is no valid duration.</summary>
    public abstract float CalculateTotalDuration();

    public abstract void InvokeEvents(float progress);

    /// <summary>Plays from the current time, in the current direction. Does nothing without a valid duration.</summary>
    public override void StartMotion()
    {
        TotalDuration = CalculateTotalDuration();
        if (TotalDuration >= 0) IsPlaying = true;
    }

    public override void StopMotion() => IsPlaying = false;

    public override void ContinueMotion() => IsPlaying = true;

    /// <summary>Turns back from the current state.</summary>
    public virtual void ReverseMotion()
    {
        CurrentDuration = TotalDuration - CurrentDuration;
        IsReverse = !IsReverse;
    }

    public override void UpdateMotion(float deltaTime)
    {
        CurrentDuration = Math.Clamp(CurrentDuration + deltaTime, 0, Math.Max(0, TotalDuration));
        var progress = GetProgress();
        ApplyProgress();
        if (IsReverse ? progress <= 0 : progress >= 1) Restart();
    }

    public virtual void Restart()
    {
        CurrentDuration = 0;
        if (IsAlternating) IsReverse = !IsReverse;
        if (IsRepeating) StartMotion();
        else StopMotion();
    }

    /// <summary>Updates the object first, so that event listeners see its new state.</summary>
    public void ApplyProgress()
    {
        var progress = GetProgress();
        UpdateObject();
        InvokeEvents(progress);
        PreviousProgress = progress;
    }

    /// <param name="progress">Clamped to 0..1.</param>
    /// <param name="reverseAutomatically">Turns around if the new progress lies behind the object.</param>
    /// <param name="isReverseMovement">The direction to take otherwise.</param>
    public void SetProgress(float progress, bool reverseAutomatically, bool isReverseMovement)
    {
        var before = CurrentDuration;
        CurrentDuration = TotalDuration * Floats.Clamp01(IsReverse ? 1 - progress : progress);
        if (reverseAutomatically ? CurrentDuration < before : IsReverse != isReverseMovement) ReverseMotion();
        ApplyProgress();
    }

    public float GetProgress() => GetProgress(CurrentDuration, TotalDuration);

    /// <summary>Runs from 0 to 1, or from 1 to 0 in reverse. A run without length is always at 1.</summary>
    public float GetProgress(float currentDuration, float totalDuration) =>
        totalDuration <= 0 ? 1 : Floats.Clamp01(IsReverse ? 1 - (currentDuration / totalDuration) : currentDuration / totalDuration);

    /// <summary>Applies the current progress to the object.</summary>
    protected abstract void UpdateObject();
}

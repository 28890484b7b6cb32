using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>The engine step that advances a motion.</summary>
public enum MotionControllerUpdateMode
{
    Update = 0,
    FixedUpdate = 1,
}

/// <summary>The coordinate space in which a motion is applied.</summary>
public enum MotionControllerSpace
{
    Global = 0,
    Local = 1,
}

/// <summary>Base of the components that animate their object's transform. Content configures them and starts them through events.</summary>
public abstract class MotionController : Component
{
    [Authored] private bool _executeOnStart;
    [Authored] private MotionControllerUpdateMode _updateMode;

    public bool ExecuteOnStart { get => _executeOnStart; set => _executeOnStart = value; }

    public MotionControllerUpdateMode UpdateMode { get => _updateMode; set => _updateMode = value; }

    /// <summary>Seconds of one run; negative if there is no valid duration.</summary>
    public float TotalDuration { get; set; }

    /// <summary>Seconds elapsed in the current run. It counts up in both directions.</summary>
    public float CurrentDuration { get; set; }

    public virtual bool IsPlaying { get; set; }

    public abstract void UpdateMotion(float deltaTime);

    public abstract void StartMotion();

    public abstract void ContinueMotion();

    public abstract void StopMotion();

    protected override void OnStarted()
    {
        if (_executeOnStart) StartMotion();
    }

    protected override void OnUpdate()
    {
        if (IsPlaying && _updateMode == MotionControllerUpdateMode.Update) UpdateMotion(Time.Delta);
    }

    protected override void OnFixedStep()
    {
        if (IsPlaying && _updateMode == MotionControllerUpdateMode.FixedUpdate) UpdateMotion(Time.FixedDelta);
    }
}

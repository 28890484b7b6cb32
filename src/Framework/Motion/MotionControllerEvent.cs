using Korvex.Engine;
using static Korvex.Quendel.Gameplay.MotionSystem.PositionalMotionController;
using static Korvex.Quendel.Gameplay.MotionSystem.ScaleController;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>An event of a motion. It fires when the progress passes a value, or when a path event of its name fires.</summary>
public sealed class MotionControllerEvent(
    string name, float time, MotionControllerEvent.MotionControllerEventTrigger trigger, AuthoredEvent? engineEvent, bool ignoreInLoop)
{
    private readonly string _name = name;
    private readonly MotionControllerEventTrigger _trigger = trigger;
    private readonly float _time = time;
    private readonly bool _ignoreInLoop = ignoreInLoop;
    private readonly AuthoredEvent? _event = engineEvent;

    [NotAuthored] private bool _invoked;

    public MotionControllerEvent()
        : this("", 0, MotionControllerEventTrigger.Time, null, false)
    {
    }

    /// <summary>Whether the event fires at a progress or with a named path event.</summary>
    public enum MotionControllerEventTrigger
    {
        Time = 0,
        Name = 1,
    }

    public string Name => _name;

    public MotionControllerEventTrigger Trigger => _trigger;

    public float NormalizedTime => _time;

    /// <summary>Fires once per pass. The event is re-armed by a check at or before its time.</summary>
    public void Invoke(float time, bool reverse, MotionControllerMode mode) => CheckTime(time, reverse, mode == MotionControllerMode.Loop);

    public void Invoke(float time, bool reverse, ScaleControllerMode mode) => CheckTime(time, reverse, mode == ScaleControllerMode.Loop);

    public void Invoke(string name, MotionControllerMode mode) => CheckName(name, mode == MotionControllerMode.Loop);

    public void Invoke(string name, ScaleControllerMode mode) => CheckName(name, mode == ScaleControllerMode.Loop);

    private bool RespondsTo(MotionControllerEventTrigger kind, bool isLoop) => _trigger == kind && !(isLoop && _ignoreInLoop);

    private void CheckTime(float progress, bool reverse, bool isLoop)
    {
        if (!RespondsTo(MotionControllerEventTrigger.Time, isLoop)) return;
        var overshoot = reverse ? _time - progress : progress - _time;
        if (_invoked && overshoot > 0) return;
        _invoked = overshoot >= 0;
        if (_invoked) _event?.Invoke();
    }

    private void CheckName(string fired, bool isLoop)
    {
        if (RespondsTo(MotionControllerEventTrigger.Name, isLoop) && string.Equals(fired, _name, StringComparison.OrdinalIgnoreCase))
            _event?.Invoke();
    }
}

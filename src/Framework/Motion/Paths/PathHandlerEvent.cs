using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>A named event at a fraction of a path's length.</summary>
public sealed class PathHandlerEvent
{
    private string _name = "";
    private float _normalizedTime;
    private AuthoredEvent? _pathEvent = new();
    private int _skipCount;

    public PathHandlerEvent()
    {
    }

    /// <summary>The copy shares the original's listeners.</summary>
    public PathHandlerEvent(PathHandlerEvent original)
    {
        _name = original.Name;
        NormalizedTime = original.NormalizedTime;
        _pathEvent = original.Event;
        _skipCount = original.SkipCount;
    }

    public string Name { get => _name; set => _name = value; }

    public float NormalizedTime { get => _normalizedTime; set => _normalizedTime = Floats.Clamp01(value); }

    public AuthoredEvent? Event { get => _pathEvent; set => _pathEvent = value; }

    /// <summary>The number of upcoming checks to ignore.</summary>
    public int SkipCount { get => _skipCount; set => _skipCount = value; }

    /// <summary>Fires if the signed step that ended at <paramref name="time"/> crossed the event, and returns whether it did.</summary>
    public bool Invoke(float time, float normalizedDeltaTime, bool reverse)
    {
        if (_skipCount > 0)
        {
            _skipCount--;
            return false;
        }

        var at = _normalizedTime;
        var previous = time - normalizedDeltaTime;
        var leavesStart = at == 0 && previous == 0;
        var leavesEnd = at == 1 && previous == 1;
        var isCrossed = reverse ? time <= at && at < previous : (previous < at || leavesStart) && at <= time;
        if (!isCrossed && !leavesEnd) return false;
        ForceInvoke();
        return true;
    }

    public void ForceInvoke() => _pathEvent?.Invoke();

    public void AddListener(Action callback) => (_pathEvent ??= new AuthoredEvent()).AddListener(callback);

    public void SkipNext() => _skipCount++;
}

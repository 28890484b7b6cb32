using System.Collections;

namespace Korvex.Utilities.UI;

/// <summary>The moments at which a <see cref="LateEnabler"/> can act. Not used by the game.</summary>
public enum EngineSteps
{
    Awake = 0,
    Start = 1,
    FrameAfterStart = 2,
    TimeAfterStart = 3,
}

/// <summary>
/// Enables another component once, later than the engine would; for example after the first layout. Not used by the game.
/// </summary>
public sealed class LateEnabler : Component
{
    [Authored] private Component _toEnable = null!;
    [Authored] private EngineSteps _enableOn = EngineSteps.Start;
    [Authored] private float _secondsAfterStart = 1;

    protected override void OnCreated()
    {
        if (_enableOn == EngineSteps.Awake) _toEnable.Enabled = true;
    }

    protected override void OnStarted()
    {
        switch (_enableOn)
        {
            case EngineSteps.Start:
                _toEnable.Enabled = true;
                break;
            case EngineSteps.FrameAfterStart:
                StartRoutine(EnableAfter(null));
                break;
            case EngineSteps.TimeAfterStart:
                StartRoutine(EnableAfter(Wait.Seconds(_secondsAfterStart)));
                break;
        }
    }

    private IEnumerator EnableAfter(Wait? wait)
    {
        yield return wait;
        _toEnable.Enabled = true;
    }
}

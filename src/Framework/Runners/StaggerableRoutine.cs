using System.Collections;

namespace Korvex.Quendel.Core;

/// <summary>
/// Advances a routine and the routines it yields, one step per execution. A yielded null lets the next step follow in the same frame,
/// anything else ends the frame's work. Not used by the game.
/// </summary>
public sealed class StaggerableRoutine : IStaggerableAction
{
    private readonly Stack<IEnumerator> _enumerators = new();
    private int _executedSteps;
    private float _realExpectedExecutionTimeInMs;

    public StaggerableRoutine(IEnumerator enumerator) => _enumerators.Push(enumerator);

    public float ExpectedExecutionTimeInMs { get; private set; }

    public bool IsFinished => _enumerators.Count == 0;

    public void Execute()
    {
        var routine = _enumerators.Peek();
        if (!routine.MoveNext()) _enumerators.Pop();
        else if (routine.Current is IEnumerator nested) _enumerators.Push(nested);
        else ExpectedExecutionTimeInMs = routine.Current is null ? _realExpectedExecutionTimeInMs : float.PositiveInfinity;

        _executedSteps++;
    }

    public void TrackExecutionTime(float timeInMs) =>
        _realExpectedExecutionTimeInMs =
            ((_realExpectedExecutionTimeInMs * (_executedSteps - 1)) + timeInMs) / _executedSteps;
}

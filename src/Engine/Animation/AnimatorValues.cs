/*
 * Keeps one float per parameter, in the controller's order, so the indices in AnimatorPlan
 * conditions address the array directly. TrySet and Get look parameters up by name hash and
 * prepare the array themselves. The indexer, TryFindTransition and ConsumeTriggers do not, so
 * Prepare must have run before them. Finding a transition changes nothing; its triggers are reset
 * only by a separate call to ConsumeTriggers.
 */
namespace Korvex.Engine.Animation;

/// <summary>Stores an animator's parameter values and evaluates transition conditions against them.</summary>
internal sealed class AnimatorValues
{
    private float[] _values = [];

    public float this[int index] => _values[index];

    /// <summary>Resets the values to their defaults on next use.</summary>
    public void Clear() => _values = [];

    /// <summary>Initializes the values from the controller's defaults, unless that has been done already.</summary>
    public void Prepare(AnimatorController controller)
    {
        // The length serves as the "already prepared" mark. Only the count is compared, so values
        // carry over to another controller with equally many parameters unless Clear is called
        // first.
        if (_values.Length == controller.Parameters.Count) return;
        _values = new float[controller.Parameters.Count];
        for (var i = 0; i < _values.Length; i++) _values[i] = controller.Parameters[i].Default;
    }

    public bool Has(AnimatorController? controller, int hash) => IndexOf(controller, hash) >= 0;

    /// <summary>False if the controller has no such parameter.</summary>
    public bool TrySet(AnimatorController? controller, int hash, float value)
    {
        var index = IndexOf(controller, hash);
        if (index < 0) return false;
        // The defaults must be in place before the write; a later Prepare then returns early and
        // keeps the new value.
        Prepare(controller!);
        _values[index] = value;
        return true;
    }

    public float Get(AnimatorController? controller, int hash)
    {
        // An unknown parameter reads as 0, just like one whose value is 0; Has tells them apart.
        var index = IndexOf(controller, hash);
        if (index < 0) return 0;
        Prepare(controller!);
        return _values[index];
    }

    /// <summary>Finds the first transition whose conditions all hold.</summary>
    public bool TryFindTransition(AnimatorPlan.Transition[] transitions, bool isDone, out AnimatorPlan.Transition chosen)
    {
        // Array order is priority, and a transition with no conditions holds at once.
        foreach (var transition in transitions)
        {
            var holds = true;
            foreach (var condition in transition.Conditions) holds &= Holds(condition, isDone);
            if (!holds) continue;
            chosen = transition;
            return true;
        }

        chosen = default;
        return false;
    }

    public void ConsumeTriggers(AnimatorPlan.Transition transition)
    {
        // Only triggers named by this transition are reset; others stay set for later checks.
        foreach (var condition in transition.Conditions)
            if (condition.IsTrigger) _values[condition.Parameter] = 0;
    }

    private bool Holds(AnimatorPlan.Condition condition, bool isDone)
    {
        // Done comes first because its Parameter is -1, which the next line rejects. An unknown
        // parameter therefore fails every test, even IsNot.
        if (condition.Test == AnimatorTest.Done) return isDone;
        if (condition.Parameter < 0) return false;
        var value = _values[condition.Parameter];
        return condition.Test switch
        {
            AnimatorTest.Is => value != 0,
            AnimatorTest.IsNot => value == 0,
            AnimatorTest.Greater => value > condition.Value,
            AnimatorTest.Less => value < condition.Value,
            AnimatorTest.Equals => value == condition.Value,
            _ => value != condition.Value,
        };
    }

    private static int IndexOf(AnimatorController? controller, int hash)
    {
        if (controller is null) return -1;
        for (var i = 0; i < controller.Parameters.Count; i++)
            if (controller.Parameters[i].Hash == hash) return i;
        return -1;
    }
}

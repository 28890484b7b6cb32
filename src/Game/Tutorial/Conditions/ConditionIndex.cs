namespace Korvex.Vantor.Global.Tutorial.Conditions;

/// <summary>The conditions that wait for each event, flag or module, in the order of their registration.</summary>
internal sealed class ConditionIndex<TKey, TCondition>
    where TKey : notnull
{
    private readonly Dictionary<TKey, List<TCondition>> _conditions = [];

    public void Register(TKey key, TCondition condition)
    {
        if (!_conditions.TryGetValue(key, out var waiting)) _conditions[key] = waiting = [];
        waiting.Add(condition);
    }

    public void Unregister(TKey key, TCondition condition)
    {
        if (_conditions.TryGetValue(key, out var waiting) && waiting.Remove(condition) && waiting.Count == 0) _conditions.Remove(key);
    }

    /// <summary>Returns a copy, because conditions are added and removed while they are notified.</summary>
    public TCondition[] WaitingFor(TKey key) => _conditions.TryGetValue(key, out var waiting) ? [.. waiting] : [];
}

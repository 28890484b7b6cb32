using Korvex.Engine;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>
/// Finds destroyed components that stay reachable. A stale reference to the last scenario or popup is harmless, because the next one
/// replaces it; a leak keeps one from every round.
/// </summary>
internal sealed class LeakDetector(int maxRoundsKept)
{
    private readonly List<Tracked> _tracked = [];
    private int _lastId;
    private int _round;

    /// <summary>Starts watching the components that were created since the last call.</summary>
    public void Track()
    {
        var known = _lastId;
        foreach (var component in Find.All<Component>(includePersistent: true))
        {
            if (component.Id <= known) continue;
            _tracked.Add(new Tracked(new WeakReference<Component>(component), component.GetType(), component.Owner.Path));
            _lastId = Math.Max(_lastId, component.Id);
        }
    }

    /// <summary>
    /// Collects garbage and returns the components of which too many rounds have left an instance, the first with what holds it.
    /// </summary>
    public List<string> EndRound()
    {
        _round++;
        GC.Collect();
        _tracked.RemoveAll(static tracked => !tracked.Component.TryGetTarget(out _));
        foreach (var tracked in _tracked)
            if (tracked.Component.TryGetTarget(out var component) && component.IsDestroyed) tracked.DestroyedInRound ??= _round;

        var leaks = _tracked.Where(static tracked => tracked.DestroyedInRound is not null)
            .GroupBy(static tracked => $"{tracked.Type.Name} of {tracked.Owner}")
            .Where(group => group.DistinctBy(static tracked => tracked.DestroyedInRound).Count() > maxRoundsKept).ToList();
        var names = leaks.ConvertAll(static group => group.Key);
        if (leaks.Count > 0 && leaks[0].First().Component.TryGetTarget(out var oldest)) names[0] += $", held by {ReferencePath.To(oldest)}";
        return names;
    }

    private sealed record Tracked(WeakReference<Component> Component, Type Type, string Owner)
    {
        public int? DestroyedInRound { get; set; }
    }
}

using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Utilities.WeightedLists;

/// <summary>Picks random items with a probability proportional to their weight. Not used by the game.</summary>
public sealed class RandomWeightedList<T> : List<T>
    where T : IWeightedItem
{
    private readonly HashSet<string> _blockItem = [];
    private readonly IRandomProvider _randomProvider;

    public RandomWeightedList()
        : this(new EngineRandomProvider())
    {
    }

    public RandomWeightedList(IEnumerable<T> collection)
        : this(new EngineRandomProvider(), collection)
    {
    }

    public RandomWeightedList(IRandomProvider randomProvider) => _randomProvider = randomProvider;

    public RandomWeightedList(IRandomProvider randomProvider, IEnumerable<T> collection)
        : base(collection) => _randomProvider = randomProvider;

    /// <summary>True when it was not blocked before.</summary>
    public bool BlockItem(T item) => _blockItem.Add(item.Id);

    public void ClearBlockedItems() => _blockItem.Clear();

    /// <summary>Excludes blocked items.</summary>
    public int WeightSum()
    {
        var sum = 0;
        foreach (var item in this)
            if (!_blockItem.Contains(item.Id)) sum += item.Weight;
        return sum;
    }

    /// <param name="weightSum">A cached result of <see cref="WeightSum"/>, for repeated picks; -1 computes it.</param>
    public T GetRandomItem(int weightSum = -1)
    {
        if (Count == 0) throw new InvalidOperationException("Can't get random item from empty list'");
        var remaining = _randomProvider.Range(0, weightSum == -1 ? WeightSum() : weightSum) + 1;
        foreach (var item in this)
        {
            if (_blockItem.Contains(item.Id)) continue;
            remaining -= item.Weight;
            if (remaining < 1) return item;
        }

        throw new InvalidOperationException("could not determine random item");
    }
}

using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Utilities.WeightedLists;

/// <summary>Picks items by chance, each as often as its share of the weight.</summary>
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

    /// <summary>Without the blocked items.</summary>
    public int WeightSum()
    {
        var sum = 0;
        foreach (var item in this)
            if (!_blockItem.Contains(item.Id)) sum += item.Weight;
        return sum;
    }

    /// <param name="weightSum">What <see cref="WeightSum"/> gave, when many items are picked; -1 works it out.</param>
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

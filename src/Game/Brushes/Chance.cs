using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>Picks elements at random, in proportion to their weights.</summary>
public sealed class Chance<T>(IRandomProvider randomProvider)
{
    private readonly List<(T Element, float Accumulated)> _accumulatedChanceTuples = [];
    private float _totalAccumulatedChance;

    public Chance(IRandomProvider randomProvider, (float Chance, T Element)[] chances)
        : this(randomProvider)
    {
        foreach (var (chance, element) in chances) Set(element, chance);
    }

    public void Set(T element, float chance)
    {
        _totalAccumulatedChance += chance;
        _accumulatedChanceTuples.Add((element, _totalAccumulatedChance));
    }

    /// <summary>A draw on the boundary between two elements gives the earlier one. The default value when there are none.</summary>
    public T? GetNext()
    {
        var draw = randomProvider.Range(0f, _totalAccumulatedChance);
        foreach (var (element, accumulated) in _accumulatedChanceTuples)
            if (draw <= accumulated) return element;
        return default;
    }
}

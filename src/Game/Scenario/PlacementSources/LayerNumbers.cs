namespace Korvex.Vantor.Core.PlacementSources.Data;

/// <summary>The numbering that roads, structures and nature props share: each layer of content counts for itself from 0.</summary>
public static class LayerNumbers
{
    /// <summary>The last number issued, or -1.</summary>
    public static int Last(Dictionary<PlacementSource, int> lastNumbers, PlacementSource layer) =>
        lastNumbers.TryGetValue(layer, out var last) ? last : -1;

    public static int Issue(Dictionary<PlacementSource, int> lastNumbers, PlacementSource layer) =>
        lastNumbers[layer] = Last(lastNumbers, layer) + 1;

    /// <summary>Each layer goes on from the larger of two counts.</summary>
    public static void Raise(Dictionary<PlacementSource, int> lastNumbers, Dictionary<PlacementSource, int> others)
    {
        foreach (var (layer, number) in others)
            if (!lastNumbers.TryGetValue(layer, out var last) || last < number) lastNumbers[layer] = number;
    }

    /// <summary>Both maps in a new one; an id that both hold is an error.</summary>
    public static Dictionary<TId, TRecord> Join<TId, TRecord>(Dictionary<TId, TRecord> first, Dictionary<TId, TRecord> second)
        where TId : notnull
    {
        var joined = new Dictionary<TId, TRecord>(first.Count + second.Count);
        foreach (var (id, record) in first) joined.Add(id, record);
        foreach (var (id, record) in second) joined.Add(id, record);
        return joined;
    }
}

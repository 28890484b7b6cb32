using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Core.PlacementSources.Data;

/// <summary>Id counters shared by roads, structures and nature props: each content layer has its own, starting at 0.</summary>
public static class LayerNumbers
{
    /// <summary>The last index issued, or -1.</summary>
    public static int Last(Dictionary<PlacementSource, int> lastNumbers, PlacementSource layer) =>
        lastNumbers.TryGetValue(layer, out var last) ? last : -1;

    public static int Issue(Dictionary<PlacementSource, int> lastNumbers, PlacementSource layer) =>
        lastNumbers[layer] = Last(lastNumbers, layer) + 1;

    /// <summary>Sets each layer's counter to the larger of the two values.</summary>
    public static void Raise(Dictionary<PlacementSource, int> lastNumbers, Dictionary<PlacementSource, int> others)
    {
        foreach (var (layer, number) in others)
            if (!lastNumbers.TryGetValue(layer, out var last) || last < number) lastNumbers[layer] = number;
    }

    /// <summary>Merges two dictionaries into a new one; throws on a duplicate id.</summary>
    public static Dictionary<TId, TRecord> Join<TId, TRecord>(Dictionary<TId, TRecord> first, Dictionary<TId, TRecord> second)
        where TId : notnull
    {
        var joined = new Dictionary<TId, TRecord>(first.Count + second.Count);
        foreach (var (id, record) in first) joined.Add(id, record);
        foreach (var (id, record) in second) joined.Add(id, record);
        return joined;
    }

    /// <summary>
    /// Checks the ids of records that were read from a file, and raises counters that are below a stored id: they would issue it
    /// again, and everything built later would fail.
    /// </summary>
    /// <exception cref="InvalidDataException">A record is stored under the id of another one.</exception>
    public static void Check<TId, TRecord>(
        Dictionary<TId, TRecord> records, Func<TRecord, TId> idOf, Dictionary<PlacementSource, int> lastNumbers)
        where TId : struct, ILayeredId<TId>
    {
        foreach (var (id, record) in records)
        {
            if (!id.Equals(idOf(record))) throw new InvalidDataException($"{id} holds the record of {idOf(record)}.");
            if (Last(lastNumbers, id.PlacementSource) < id.Index) lastNumbers[id.PlacementSource] = id.Index;
        }
    }
}

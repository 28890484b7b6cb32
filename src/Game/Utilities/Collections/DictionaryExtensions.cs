namespace Korvex.Vantor.Utilities;

/// <summary>Helpers for dictionaries with several values per key.</summary>
public static class DictionaryExtensions
{
    /// <summary>Throws on a duplicate key.</summary>
    public static void AddRange<TKey, TValue>(this IDictionary<TKey, TValue> thisDictionary, IEnumerable<KeyValuePair<TKey, TValue>> other)
    {
        foreach (var (key, value) in other) thisDictionary.Add(key, value);
    }

    public static void AddElement<TKey, TValue>(this IDictionary<TKey, HashSet<TValue>> dictionary, TKey key, TValue value)
    {
        if (!dictionary.TryGetValue(key, out var values)) dictionary.Add(key, values = []);
        values.Add(value);
    }

    public static void AddElement<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value)
    {
        if (!dictionary.TryGetValue(key, out var values)) dictionary.Add(key, values = []);
        values.Add(value);
    }

    public static void RemoveElement<TKey, TValue>(
        this IDictionary<TKey, HashSet<TValue>> dictionary, TKey key, TValue value, bool deleteEmptyEntries = true)
    {
        if (!dictionary.TryGetValue(key, out var values)) return;
        values.Remove(value);
        if (deleteEmptyEntries && values.Count == 0) dictionary.Remove(key);
    }
}

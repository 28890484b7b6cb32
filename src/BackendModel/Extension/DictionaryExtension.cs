namespace Nimbral.Common.Extension;

/// <summary>Merges and compares dictionaries by value.</summary>
public static class DictionaryExtension
{
    /// <summary>Copies all entries of the other dictionary, overwriting existing keys.</summary>
    public static void AddAll<TKey, TValue>(this IDictionary<TKey, TValue> target, IDictionary<TKey, TValue> other)
    {
        foreach (var (key, value) in other)
            target[key] = value;
    }

    public static bool Equal<TKey, TValue>(this IDictionary<TKey, TValue> source, IDictionary<TKey, TValue> other)
    {
        if (source.Count != other.Count) return false;

        foreach (var (key, value) in source)
        {
            if (!other.TryGetValue(key, out var otherValue) || !Equals(value, otherValue)) return false;
        }

        return true;
    }
}

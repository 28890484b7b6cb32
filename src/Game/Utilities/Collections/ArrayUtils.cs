namespace Korvex.Vantor.Utilities;

/// <summary>Helpers for inserting, removing and swapping array elements.</summary>
public static class ArrayUtils
{
    public static T[] Add<T>(this T[] source, T item) => [.. source, item];

    public static T[] AddRange<T>(this T[] source, T[] items) => [.. source, .. items];

    public static T[] Concat<T>(this T[] x, T[] y)
    {
        ArgumentNullException.ThrowIfNull(x);
        ArgumentNullException.ThrowIfNull(y);
        return [.. x, .. y];
    }

    /// <summary>Returns a copy with an empty slot at the index. An index past the end is clamped to the last element.</summary>
    public static T?[] InsertAt<T>(this T[] source, int index)
    {
        index = Math.Clamp(index, 0, source.Length - 1);
        return [.. source[..index], default, .. source[index..]];
    }

    /// <summary>-1 when there is none.</summary>
    public static int IndexOf<T>(this T[] source, T item) => Array.IndexOf(source, item);

    /// <summary>Returns the same array when it does not contain the item.</summary>
    public static T[] Remove<T>(this T[] source, T item)
    {
        var index = IndexOf(source, item);
        return index < 0 ? source : RemoveAt(source, index);
    }

    public static T[] RemoveAt<T>(this T[] source, int index) => [.. source[..index], .. source[(index + 1)..]];

    /// <summary>The length is clamped to the available elements.</summary>
    public static T[] SubArray<T>(this T[] data, int index, int length) =>
        data.AsSpan(index, Math.Clamp(length, 0, data.Length - index)).ToArray();

    /// <summary>Swaps in place; indices are clamped to the array.</summary>
    public static T[] Swap<T>(this T[] source, int index, int with)
    {
        index = Math.Clamp(index, 0, source.Length - 1);
        with = Math.Clamp(with, 0, source.Length - 1);
        (source[index], source[with]) = (source[with], source[index]);
        return source;
    }
}

namespace Korvex.Engine;

/// <summary>Ensures the capacity of reused arrays. Capacity doubles, so growth is amortized.</summary>
internal static class GrowingArray
{
    public static void Reserve<T>(ref T[] array, int count)
    {
        if (count > array.Length) Grow(ref array, count);
    }

    // A separate method, so that only the size check is inlined into callers.
    private static void Grow<T>(ref T[] array, int count) => Array.Resize(ref array, Math.Max(count, array.Length * 2));
}

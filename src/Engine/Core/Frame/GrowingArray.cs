namespace Korvex.Engine;

/// <summary>Room in arrays that are filled frame by frame: they double, so that growing costs nothing in the long run.</summary>
internal static class GrowingArray
{
    public static void Reserve<T>(ref T[] array, int count)
    {
        if (count > array.Length) Grow(ref array, count);
    }

    // On its own, so that the check alone becomes part of the callers.
    private static void Grow<T>(ref T[] array, int count) => Array.Resize(ref array, Math.Max(count, array.Length * 2));
}

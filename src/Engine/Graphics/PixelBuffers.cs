namespace Korvex.Engine.Graphics;

/// <summary>
/// Reuses the arrays of decoded images until the next garbage collection. Scrolling through photographs would otherwise leave tens
/// of megabytes of garbage.
/// </summary>
internal static class PixelBuffers
{
    private const int SmallestLength = 256 << 10;

    private static readonly List<WeakReference<byte[]>> _returned = [];

    /// <summary>The contents are undefined.</summary>
    public static byte[] Rent(int length)
    {
        lock (_returned)
        {
            for (var i = _returned.Count - 1; i >= 0; i--)
            {
                var isAlive = _returned[i].TryGetTarget(out var buffer);
                if (isAlive && buffer!.Length != length) continue;
                _returned.RemoveAt(i);
                if (isAlive) return buffer!;
            }
        }

        return GC.AllocateUninitializedArray<byte>(length);
    }

    /// <summary>The caller must not use the buffer any more.</summary>
    public static void Return(byte[] buffer)
    {
        if (buffer.Length < SmallestLength) return;
        lock (_returned) _returned.Add(new WeakReference<byte[]>(buffer));
    }
}

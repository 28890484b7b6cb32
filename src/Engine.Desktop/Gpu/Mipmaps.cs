using System.Runtime.InteropServices;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>Averages mipmaps on this thread. A software driver would first compile shaders for them and then take several times as long.</summary>
internal static unsafe class Mipmaps
{
    private const uint EvenBytes = 0x00FF00FF;

    /// <summary>Uploads the levels below the full size, each half as large as the one before.</summary>
    public static void Upload(uint texture, ReadOnlySpan<byte> pixels, int width, int height, int levels)
    {
        var buffer = PixelBuffers.Rent(Math.Max(1, width / 2) * Math.Max(1, height / 2) * 4);
        var source = MemoryMarshal.Cast<byte, uint>(pixels);
        var half = MemoryMarshal.Cast<byte, uint>(buffer.AsSpan());
        for (var level = 1; level <= levels; level++)
        {
            Halve(source, width, height, half);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            fixed (uint* data = half) Gl.SetMipmap(texture, level, width, height, data);
            source = half;
        }

        PixelBuffers.Return(buffer);
    }

    /// <summary>Replaces the pixels by those of a smaller level, and returns its size.</summary>
    public static (int Width, int Height) Shrink(Span<byte> pixels, int width, int height, int levels)
    {
        var colors = MemoryMarshal.Cast<byte, uint>(pixels);
        for (; levels > 0; levels--)
        {
            Halve(colors, width, height, colors);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }

        return (width, height);
    }

    /// <summary>Averages blocks of 2 x 2 pixels. An odd last row or column is left out. The result may replace the pixels.</summary>
    internal static void Halve(ReadOnlySpan<uint> pixels, int width, int height, Span<uint> half)
    {
        var (halfWidth, halfHeight) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        var (right, down) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        ArgumentOutOfRangeException.ThrowIfLessThan(pixels.Length, width * height);
        ArgumentOutOfRangeException.ThrowIfLessThan(half.Length, halfWidth * halfHeight);
        fixed (uint* from = pixels, to = half)
        {
            var target = to;
            for (var y = 0; y < halfHeight; y++)
            {
                var block = from + 2 * y * width;
                for (var x = 0; x < halfWidth; x++, block += 2)
                    *target++ = Average(block[0], block[right], block[down], block[down + right]);
            }
        }
    }

    /// <summary>Adds two bytes of each pixel at a time, with room for the sums between them.</summary>
    private static uint Average(uint a, uint b, uint c, uint d)
    {
        const uint Rounding = 0x00020002;
        var even = (a & EvenBytes) + (b & EvenBytes) + (c & EvenBytes) + (d & EvenBytes) + Rounding;
        var odd = (a >> 8 & EvenBytes) + (b >> 8 & EvenBytes) + (c >> 8 & EvenBytes) + (d >> 8 & EvenBytes) + Rounding;
        return (even >> 2 & EvenBytes) | (odd >> 2 & EvenBytes) << 8;
    }
}

/*
 * Checks that Mipmaps.Halve shrinks packed 8-bit pixels to half size, averaging channel by
 * channel.
 */
using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop.Tests;

public sealed class MipmapTests
{
    /// <summary>
    /// In the first case the low byte is 3 * 255 / 4 = 191, or BF. A side of one pixel stays one:
    /// hexadecimal 10 and 20 give 18.
    /// </summary>
    [Theory]
    [InlineData(2, 2, new uint[] { 0xFF000000, 0xFF0000FF, 0xFF0000FF, 0xFF0000FF }, new uint[] { 0xFF0000BF })]
    [InlineData(3, 2, new uint[] { 0x01020304, 0x01020304, 0, 0x01020304, 0x01020304, 0 }, new uint[] { 0x01020304 })] // odd: the last column is left out
    [InlineData(4, 1, new uint[] { 0x00000000, 0xFEFEFEFE, 0xFFFFFFFF, 0xFFFFFFFF }, new uint[] { 0x7F7F7F7F, 0xFFFFFFFF })]
    [InlineData(1, 2, new uint[] { 0x10, 0x20 }, new uint[] { 0x18 })]
    public void Each_pixel_of_the_next_level_is_the_average_of_four(int width, int height, uint[] pixels, uint[] expected)
    {
        var half = new uint[expected.Length];
        Mipmaps.Halve(pixels, width, height, half);
        Assert.Equal(expected, half);
    }
}

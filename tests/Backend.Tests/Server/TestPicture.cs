/*
 * Draws a bitmap of one colour in memory and encodes it as JPEG, so tests need no picture file.
 */
using SkiaSharp;

namespace Nimbral.Tests.Server;

internal static class TestPicture
{
    public static byte[] Jpeg(int width = 64, int height = 48)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(SKColors.Olive);
        return bitmap.Encode(SKEncodedImageFormat.Jpeg, 80).ToArray();
    }
}

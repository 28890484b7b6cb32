using SkiaSharp;

namespace Korvex.Testing.Game;

/// <summary>A picture that the backend accepts as a design.</summary>
public static class TestPicture
{
    public static byte[] Jpeg(int width = 64, int height = 48)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(SKColors.Olive);
        return bitmap.Encode(SKEncodedImageFormat.Jpeg, 80).ToArray();
    }
}

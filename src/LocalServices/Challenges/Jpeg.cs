using Nimbral.Common.Exceptions;
using SkiaSharp;

namespace Korvex.LocalServices.Challenges;

/// <summary>Validates uploaded images, and measures how much there is to see in one.</summary>
internal static class Jpeg
{
    private const int MaxSidePixels = 4096;

    /// <summary>Throws unless the data is a complete JPEG within the size limit.</summary>
    /// <returns>The image's detail: the mean difference in brightness, from 0 to 255, between neighbouring pixels at a quarter of its size.</returns>
    public static double Measure(byte[] data) =>
        TryMeasure(data) ?? throw KnownErrors.General.InvalidInput("The picture is not a valid JPEG or is too large");

    /// <summary>Null for an invalid image.</summary>
    public static double? TryMeasure(byte[] data)
    {
        using var stream = new SKMemoryStream(data);
        using var codec = SKCodec.Create(stream);
        if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg } || Math.Max(codec.Info.Width, codec.Info.Height) > MaxSidePixels)
            return null;

        // JPEG supports this scale natively, so all the data is checked cheaply.
        var size = codec.GetScaledDimensions(1f / 4);
        using var pixels = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888));
        return codec.GetPixels(pixels.Info, pixels.GetPixels()) == SKCodecResult.Success ? DetailOf(pixels) : null;
    }

    /// <summary>Green contributes most to the brightness, so it stands for the whole.</summary>
    private static double DetailOf(SKBitmap pixels)
    {
        const int Green = 1;
        var colours = pixels.GetPixelSpan();
        var sum = 0L;
        for (var y = 1; y < pixels.Height; y++)
        {
            for (var x = 1; x < pixels.Width; x++)
            {
                var i = y * pixels.RowBytes + x * pixels.BytesPerPixel + Green;
                sum += Math.Abs(colours[i] - colours[i - pixels.BytesPerPixel]) + Math.Abs(colours[i] - colours[i - pixels.RowBytes]);
            }
        }

        return sum / (2.0 * pixels.Width * pixels.Height);
    }
}

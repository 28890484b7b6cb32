using Nimbral.Common.Exceptions;
using SkiaSharp;

namespace Korvex.LocalServices.Challenges;

/// <summary>Validates uploaded images.</summary>
internal static class Jpeg
{
    private const int MaxSidePixels = 4096;

    /// <summary>Throws unless the data is a complete JPEG within the size limit.</summary>
    public static void Check(byte[] data)
    {
        if (!IsValid(data)) throw KnownErrors.General.InvalidInput("The picture is not a valid JPEG or is too large");
    }

    private static bool IsValid(byte[] data)
    {
        using var stream = new SKMemoryStream(data);
        using var codec = SKCodec.Create(stream);
        if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg } || Math.Max(codec.Info.Width, codec.Info.Height) > MaxSidePixels)
            return false;

        // Decoding at 1/8 scale, the smallest that JPEG supports natively, checks all the data cheaply.
        var size = codec.GetScaledDimensions(1f / 8);
        using var pixels = new SKBitmap(new SKImageInfo(size.Width, size.Height));
        return codec.GetPixels(pixels.Info, pixels.GetPixels()) == SKCodecResult.Success;
    }
}

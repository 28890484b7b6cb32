using Nimbral.Common.Exceptions;
using SkiaSharp;

namespace Korvex.LocalServices.Challenges;

/// <summary>Looks at pictures that players send.</summary>
internal static class Jpeg
{
    private const int LongestSide = 4096;

    /// <summary>Refuses what is no whole JPEG of a sensible size.</summary>
    public static void Check(byte[] data)
    {
        if (!IsSound(data)) throw KnownErrors.General.InvalidInput("The picture is no JPEG that can be shown");
    }

    private static bool IsSound(byte[] data)
    {
        using var stream = new SKMemoryStream(data);
        using var codec = SKCodec.Create(stream);
        if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg } || Math.Max(codec.Info.Width, codec.Info.Height) > LongestSide)
            return false;

        // The smallest size that the format decodes to directly reads all of the data at little cost.
        var size = codec.GetScaledDimensions(1f / 8);
        using var pixels = new SKBitmap(new SKImageInfo(size.Width, size.Height));
        return codec.GetPixels(pixels.Info, pixels.GetPixels()) == SKCodecResult.Success;
    }
}

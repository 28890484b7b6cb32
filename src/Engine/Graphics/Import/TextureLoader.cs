using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using SkiaSharp;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Loads images as textures, which can also be used as UI sprites. An invalid file is reported and replaced by a pink
/// checkerboard.
/// </summary>
internal sealed class TextureLoader : IAssetLoader
{
    private const int MaxIconPixels = 256 * 256;

    public IReadOnlyList<string> Extensions { get; } = [".png", ".jpg", ".jpeg", ".webp"];

    public bool IsIndependent(AssetEntry entry) => entry.Settings is null;

    public EngineObject Load(AssetFile file)
    {
        var settings = file.Settings<TextureSettings>();
        var texture = ImageReader.Open(file.Decode(file.ReadBytes));
        if (texture is null)
        {
            file.Report("not a valid image");
            return Placeholders.Texture(file.Name);
        }

        // Decode now, often on a background thread, instead of in the frame that first shows the texture. Most icons are never
        // shown and decode in about a millisecond. Without a window nobody may ask for the pixels.
        if (texture.Width * texture.Height > MaxIconPixels && EngineHost.Running is { Graphics: not NoGraphics }) _ = texture.Pixels;
        texture.Name = file.Name;
        texture.Filter = settings.Filter;
        texture.Repeats = settings.Repeats;
        return texture;
    }

    public object? As(EngineObject asset, Type wanted)
    {
        if (wanted != typeof(Sprite) || asset is not Texture texture) return null;
        var size = new Vector2(texture.Width, texture.Height);
        return new Sprite(texture.Name, texture, new Rect(0, 0, size.X, size.Y), size);
    }

    private sealed class TextureSettings
    {
        public TextureFilter Filter = TextureFilter.Linear;
        public bool Repeats;
    }
}

/// <summary>Decodes PNG, JPEG and WebP into the engine's pixel order.</summary>
public static class ImageReader
{
    private const int LongestSide = 16384;
    private const uint CorruptPixel = 0xFFCC00FF;

    /// <summary>Null if the bytes are not a valid image or it exceeds the size limit.</summary>
    public static Texture? Read(byte[] bytes, int longestSide = LongestSide)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide) return null;
        if (Decode(codec, PixelBuffers.Rent(codec.Info.Width * codec.Info.Height * 4)) is not { } pixels) return null;
        return CreateTexture(codec, bytes, pixels);
    }

    /// <summary>Reads only the header; the pixels are decoded when they are first used. Null if the bytes are not an image.</summary>
    internal static Texture? Open(byte[] bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        return codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > LongestSide ? null : CreateTexture(codec, bytes, null);
    }

    /// <summary>For bytes that <see cref="Read"/> or <see cref="Open"/> has accepted. Returns the buffer; pink if the image is corrupt.</summary>
    internal static byte[] Decode(byte[] bytes, byte[] pixels)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (Decode(codec, pixels) is null)
        {
            EngineLog.Error($"An image of {codec.Info.Width} x {codec.Info.Height} pixels is corrupt.");
            MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()).Fill(CorruptPixel);
        }

        return pixels;
    }

    private static Texture CreateTexture(SKCodec codec, byte[] bytes, byte[]? pixels) =>
        new(codec.Info.Width, codec.Info.Height, pixels) { IsOpaque = codec.Info.AlphaType == SKAlphaType.Opaque, ImageFile = bytes };

    private static unsafe byte[]? Decode(SKCodec codec, byte[] pixels)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        fixed (byte* target = pixels)
        {
            if (codec.GetPixels(info, (nint)target) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
        }

        var spare = new byte[info.RowBytes];
        for (var y = 0; y < info.Height / 2; y++)
        {
            var upper = pixels.AsSpan(y * info.RowBytes, info.RowBytes);
            var lower = pixels.AsSpan((info.Height - 1 - y) * info.RowBytes, info.RowBytes);
            upper.CopyTo(spare);
            lower.CopyTo(upper);
            spare.CopyTo(lower);
        }

        return pixels;
    }
}

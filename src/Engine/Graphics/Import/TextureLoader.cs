using System.Numerics;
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
        var texture = ImageReader.Read(file.ReadBytes());
        if (texture is null)
        {
            file.Report("not a valid image");
            return Placeholders.Texture(file.Name);
        }

        // Most icons are preloaded and never shown, and each decodes again in about a millisecond.
        if (texture.Width * texture.Height <= MaxIconPixels) texture.DiscardPixels();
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
    /// <summary>Null if the bytes are not a valid image or it exceeds the size limit.</summary>
    public static Texture? Read(byte[] bytes, int longestSide = 16384)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide) return null;
        if (Decode(codec, new byte[codec.Info.Width * codec.Info.Height * 4]) is not { } pixels) return null;
        return new Texture(codec.Info.Width, codec.Info.Height, pixels) { IsOpaque = codec.Info.AlphaType == SKAlphaType.Opaque, ImageFile = bytes };
    }

    /// <summary>For bytes that <see cref="Read"/> has accepted. Returns the buffer.</summary>
    internal static byte[]? Decode(byte[] bytes, byte[] pixels)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        return Decode(codec, pixels);
    }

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

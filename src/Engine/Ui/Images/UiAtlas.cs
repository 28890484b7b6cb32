using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// The texture atlas for all glyphs, icons and card sprites, rasterized at screen resolution. Sharing it lets a whole screen be
/// batched. When it is full it is reset, enlarged if necessary, and all graphics are rebuilt.
/// </summary>
public sealed class UiAtlas
{
    private const int InitialSize = 2048;
    private const int MaxSize = 4096;
    private const int Gap = 1;
    private const int WhiteSize = 4;

    /// <summary>An atlas that fills up within this many frames is too small; one that takes longer is full of unused entries.</summary>
    private const int GrowWithinFrames = 600;

    private static readonly HostValue<UiAtlas> _current = new(static () => new UiAtlas());

    private static int _lastGeneration;

    private readonly List<Shelf> _shelves = [];
    private int _top;
    private bool _isFull;
    private long _resetAtFrame;

    private UiAtlas() => Begin(InitialSize);

    public static UiAtlas Current => _current.Value;

    public AtlasTexture Texture { get; private set; } = null!;

    /// <summary>Changes when the atlas is reset, which invalidates all regions. Unique across atlases.</summary>
    public int Generation { get; private set; }

    /// <summary>The UV of a white texel.</summary>
    public Vector2 White { get; private set; }

    /// <summary>The UVs of a region: left, bottom, right, top.</summary>
    public Vector4 Uv(in AtlasRegion region) =>
        new Vector4(region.X, region.Y, region.X + region.Width, region.Y + region.Height) / Texture.Width;

    /// <summary>
    /// Adds an image (premultiplied, top row first). Returns an empty region if the atlas is full; it is then reset and all
    /// graphics are rebuilt before the frame is drawn.
    /// </summary>
    internal AtlasRegion Add(int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (!TryAllocate(width + Gap, height + Gap, out var x, out var y))
        {
            _isFull = true;
            return default;
        }

        var region = new AtlasRegion((ushort)x, (ushort)y, (ushort)width, (ushort)height);
        var flipped = new byte[width * height * 4];
        for (var row = 0; row < height; row++) pixels.Slice((height - 1 - row) * width * 4, width * 4).CopyTo(flipped.AsSpan(row * width * 4));
        Texture.Write(region, flipped);
        return region;
    }

    /// <summary>Resets a full atlas. Returns true if it did; all graphics must then be rebuilt.</summary>
    internal bool ResetIfFull()
    {
        if (!_isFull) return false;
        var old = Texture;
        var filledQuickly = EngineHost.Current.Frame - _resetAtFrame < GrowWithinFrames;
        if (filledQuickly && old.Width == MaxSize)
        {
            EngineLog.Error("The UI atlas is full at its maximum size; some glyphs and sprites are not drawn.");
            _isFull = false;
            return false;
        }

        Begin(filledQuickly ? old.Width * 2 : old.Width);
        if (old != Texture) EngineObject.DestroyNow(old);
        return true;
    }

    private void Begin(int size)
    {
        _isFull = false;
        _resetAtFrame = EngineHost.Current.Frame;
        _shelves.Clear();
        _top = 0;
        Generation = ++_lastGeneration;

        // A second texture beside the old one would stay in the middle of the memory that the first picture of a town needs.
        if (Texture?.Width == size) Texture.Clear();
        else Texture = new AtlasTexture(size) { Name = "Interface", IsPremultiplied = true };
        Span<byte> white = stackalloc byte[WhiteSize * WhiteSize * 4];
        white.Fill(255);
        var region = Add(WhiteSize, WhiteSize, white);
        White = new Vector2(region.X + WhiteSize / 2f, region.Y + WhiteSize / 2f) / size;
    }

    private bool TryAllocate(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        Shelf? best = null;
        foreach (var shelf in _shelves)
            if (shelf.Height >= height && shelf.Height <= height + height / 4 + 2 && shelf.Used + width <= Texture.Width &&
                (best is null || shelf.Height < best.Height))
                best = shelf;
        if (best is null)
        {
            if (width > Texture.Width || _top + height > Texture.Height) return false;
            _shelves.Add(best = new Shelf(_top, height));
            _top += height;
        }

        (x, y) = (best.Used, best.Y);
        best.Used += width;
        return true;
    }

    private sealed class Shelf(int y, int height)
    {
        public int Y => y;

        public int Height => height;

        public int Used { get; set; }
    }
}

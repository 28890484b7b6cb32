using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// The one picture that holds all glyphs, icons and card sprites, drawn at the size the window needs. Sharing it lets a
/// whole screen be drawn at once. When it is full it starts afresh, larger if it may, and everything is built again.
/// </summary>
public sealed class UiAtlas
{
    private const int FirstSize = 2048;
    private const int LargestSize = 4096;
    private const int Gap = 1;
    private const int WhiteSize = 4;

    /// <summary>An atlas that fills up within so many frames is too small; a later one is full of what nobody shows.</summary>
    private const int YoungFrames = 600;

    private static readonly HostValue<UiAtlas> _current = new(static () => new UiAtlas());

    private static int _lastGeneration;

    private readonly List<Shelf> _shelves = [];
    private int _top;
    private bool _isFull;
    private long _beganAt;

    private UiAtlas() => Begin(FirstSize);

    public static UiAtlas Current => _current.Value;

    public Texture Texture { get; private set; } = null!;

    /// <summary>Changes when everything drawn before has lost its place; no two atlases share one.</summary>
    public int Generation { get; private set; }

    /// <summary>A point that is plain white.</summary>
    public Vector2 White { get; private set; }

    /// <summary>The place of a picture in fractions of the atlas: left, bottom, right, top.</summary>
    public Vector4 Uv(in AtlasPlace place) =>
        new Vector4(place.X, place.Y, place.X + place.Width, place.Y + place.Height) / Texture.Width;

    /// <summary>
    /// Takes a picture in: premultiplied pixels, first row at the top. Its place is empty when the atlas is full; then
    /// everything is built again in a new one before the frame is drawn.
    /// </summary>
    internal AtlasPlace Add(int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (!TryPlace(width + Gap, height + Gap, out var x, out var y))
        {
            _isFull = true;
            return default;
        }

        var target = Texture.Pixels!;
        for (var row = 0; row < height; row++)
            pixels.Slice((height - 1 - row) * width * 4, width * 4).CopyTo(target.AsSpan(((y + row) * Texture.Width + x) * 4));
        Texture.MarkChanged(y, y + height);
        return new AtlasPlace((ushort)x, (ushort)y, (ushort)width, (ushort)height);
    }

    /// <summary>True when the atlas had been full: it is empty now, and whatever uses it must be built again.</summary>
    internal bool RestartIfFull()
    {
        if (!_isFull) return false;
        var old = Texture;
        var isYoung = EngineHost.Current.Frame - _beganAt < YoungFrames;
        if (isYoung && old.Width == LargestSize)
        {
            EngineLog.Error("The interface shows more letters and drawings than a picture can hold; some are left out.");
            _isFull = false;
            return false;
        }

        Begin(isYoung ? Math.Min(old.Width * 2, LargestSize) : old.Width);
        EngineObject.DestroyNow(old);
        return true;
    }

    private void Begin(int size)
    {
        _isFull = false;
        _beganAt = EngineHost.Current.Frame;
        _shelves.Clear();
        _top = 0;
        Generation = ++_lastGeneration;
        Texture = new Texture(size, size, new byte[size * size * 4]) { Name = "Interface", IsPremultiplied = true };
        Span<byte> white = stackalloc byte[WhiteSize * WhiteSize * 4];
        white.Fill(255);
        var place = Add(WhiteSize, WhiteSize, white);
        White = new Vector2(place.X + WhiteSize / 2f, place.Y + WhiteSize / 2f) / size;
    }

    private bool TryPlace(int width, int height, out int x, out int y)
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

/// <summary>A part of the atlas in pixels, from the bottom left.</summary>
public readonly record struct AtlasPlace(ushort X, ushort Y, ushort Width, ushort Height);

namespace Korvex.Engine.Graphics;

/// <summary>Square slices of one size in one render texture, row by row from the bottom left. Shaders read them with "TerrainArrays.glsl".</summary>
public sealed class RenderTextureArray
{
    private const int MaxColumns = 8;

    private readonly int _size;
    private readonly int _columns;

    public RenderTextureArray(int size, int slices, RenderTextureFormat format)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(slices);
        _size = size;
        _columns = Math.Min(slices, MaxColumns);
        Count = slices;
        Texture = new RenderTexture(_columns * size, (slices + _columns - 1) / _columns * size, depthBits: 0, format);
    }

    public int Count { get; }

    public RenderTexture Texture { get; }

    /// <summary>The pixels of a slice, as <see cref="DrawCommands.Copy"/> takes them.</summary>
    public Rect RectOf(int slice)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)slice, (uint)Count, nameof(slice));
        return new Rect(slice % _columns * _size, slice / _columns * _size, _size, _size);
    }
}

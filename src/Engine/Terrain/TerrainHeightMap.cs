using System.Runtime.InteropServices;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Publishes the terrain heights to shaders as a global texture, so that they can drape geometry exactly over it. Each texel
/// holds the four bytes of a float; "Ground.glsl" decodes them.
/// </summary>
public static class TerrainHeightMap
{
    private static readonly int _heights = ShaderNames.Id("_GroundHeight");
    private static readonly int _area = ShaderNames.Id("_GroundArea");
    private static readonly HostValue<(float Lowest, float Highest)> _range = new(static () => default);

    /// <summary>Whether a shader may move vertices onto the terrain, regardless of its object's height.</summary>
    internal static bool IsReadBy(Shader shader) => shader.Find("_GroundHeight") is not null;

    /// <summary>Expands bounds vertically to cover any terrain height.</summary>
    internal static Bounds OnGround(in Bounds bounds) => new(
        bounds.Min with { Y = bounds.Min.Y + MathF.Min(0, _range.Value.Lowest) }, bounds.Max with { Y = bounds.Max.Y + MathF.Max(0, _range.Value.Highest) });

    /// <summary>Replaces the global height map.</summary>
    public static void Show(HeightGrid ground)
    {
        _range.Value = (ground.Lowest, ground.Highest);
        var old = ShaderGlobals.Values.TryGet(_heights, out var value) ? value.Texture : null;
        ShaderGlobals.Values.SetTexture(_heights, Pack(ground));
        ShaderGlobals.Values.SetVector(_area, new(ground.Corner.X, ground.Corner.Y, ground.CellSize, 0f));
        EngineObject.Destroy(old);
    }

    /// <summary>One texel per grid vertex, holding the four bytes of its height.</summary>
    internal static Texture Pack(HeightGrid ground)
    {
        var (width, height) = (ground.Columns + 1, ground.Rows + 1);
        var pixels = new byte[width * height * sizeof(float)];
        var heights = MemoryMarshal.Cast<byte, float>(pixels.AsSpan());
        for (var row = 0; row < height; row++)
        {
            for (var column = 0; column < width; column++)
                heights[row * width + column] = ground[column, row];
        }

        return new Texture(width, height, pixels) { Name = "Ground", Filter = TextureFilter.Point };
    }
}

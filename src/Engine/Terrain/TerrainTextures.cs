using Korvex.Engine.Graphics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// The authored heights of a tile on the GPU, as fractions of its size y, and their normals. Both are rendered at first use
/// and again after the heights changed. Drawing into them changes what is displayed, not what casts and height queries find.
/// </summary>
public sealed class TerrainTextures(TerrainData data)
{
    private const int Resolution = TerrainData.Resolution;

    private readonly RenderTexture _heights = new(Resolution, Resolution, format: RenderTextureFormat.Float);
    private readonly RenderTexture _normals = new(Resolution, Resolution, depthBits: 0, RenderTextureFormat.ColorHalf);
    private bool _isOutdated = true;

    public RenderTexture Heights => Refreshed()._heights;

    /// <summary>World normals, mapped to 0 to 1.</summary>
    public RenderTexture Normals => Refreshed()._normals;

    internal void MarkOutdated() => _isOutdated = true;

    internal void Release()
    {
        EngineObject.DestroyNow(_heights);
        EngineObject.DestroyNow(_normals);
    }

    private TerrainTextures Refreshed()
    {
        if (!_isOutdated) return this;
        _isOutdated = false;
        var packed = TerrainHeightMap.Pack(data.Heights);
        var commands = new DrawCommands();
        commands.Copy(packed, _heights, MaterialOf("TerrainUnpack"));
        commands.Copy(_heights, _normals, MaterialOf("TerrainNormals"));
        commands.Execute();
        EngineObject.DestroyNow(packed);
        return this;
    }

    private Material MaterialOf(string shader)
    {
        var material = new Material(StandardShaders.Get(shader));
        material.Values.SetFloat("_Height", data.Size.Y);
        material.Values.SetFloat("_Size", data.Size.X);
        return material;
    }
}

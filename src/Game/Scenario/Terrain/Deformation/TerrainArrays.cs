/*
 * Copies each tile's heights and normals into one slice of two shared textures, then publishes
 * both as shader globals. Renderers found on the tiles are told their slice and remembered, so
 * that disposal can detach them before the textures go. Later rebuilds refresh single slices
 * through CopySlice.
 */
using Korvex.Engine.Terrain;

namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>The height and normal maps of a list of tiles, published to all shaders. Until it is disposed, the tiles are drawn from it.</summary>
public sealed class TerrainArrays : IDisposable
{
    private static readonly int _heightId = ShaderNames.Id("_TerrainHeight");
    private static readonly int _normalId = ShaderNames.Id("_TerrainNormal");

    private readonly List<TerrainRenderer> _renderers = [];

    /// <param name="tiles">In slice order; each needs terrain data.</param>
    public TerrainArrays(IReadOnlyList<TerrainCollider> tiles)
    {
        // A tile's position in the list is its slice number, so quadrant indices must refer to the
        // same order.
        Heights = new RenderTextureArray(TerrainData.Resolution, tiles.Count, RenderTextureFormat.Float);
        Normals = new RenderTextureArray(TerrainData.Resolution, tiles.Count, RenderTextureFormat.ColorHalf);
        var commands = new DrawCommands();
        for (var slice = 0; slice < tiles.Count; slice++)
        {
            var data = tiles[slice].Data ?? throw new ArgumentException($"The tile '{tiles[slice].Name}' has no terrain data.", nameof(tiles));
            CopySlice(commands, data.Textures, slice);
            // A tile without a renderer still fills its slice, which keeps the numbering of the
            // tiles after it.
            if (!tiles[slice].TryGetComponent<TerrainRenderer>(out var renderer)) continue;
            renderer.Slice = slice;
            _renderers.Add(renderer);
        }

        commands.Execute();
        ShaderGlobals.Values.SetTexture(_heightId, Heights.Texture);
        ShaderGlobals.Values.SetTexture(_normalId, Normals.Texture);
    }

    public RenderTextureArray Heights { get; }

    public RenderTextureArray Normals { get; }

    /// <summary>
    /// Only records the copies; they take effect when the caller executes the commands. A rebuild
    /// calls this after its new normals are drawn, so both maps match.
    /// </summary>
    public void CopySlice(DrawCommands commands, TerrainTextures tile, int slice)
    {
        commands.Copy(tile.Heights, Heights.Texture, viewport: Heights.RectOf(slice));
        commands.Copy(tile.Normals, Normals.Texture, viewport: Normals.RectOf(slice));
    }

    public void Dispose()
    {
        foreach (var renderer in _renderers)
        {
            // A renderer can be destroyed before the arrays are, for example when its scene
            // unloads first.
            if (!EngineObject.IsMissing(renderer)) renderer.Slice = null;
        }

        _renderers.Clear();
        EngineObject.DestroyNow(Heights.Texture);
        EngineObject.DestroyNow(Normals.Texture);
    }
}

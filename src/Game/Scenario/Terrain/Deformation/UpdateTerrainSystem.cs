using Korvex.Engine.Entities;
using Korvex.Engine.Terrain;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>
/// Renders the terrain modifiers from above into the height maps of four tiles, when a rebuild is requested. The work stays
/// on the GPU, so colliders and height queries keep the authored heights.
/// </summary>
public sealed class UpdateTerrainSystem : EntitySystem, IDisposable
{
    public static readonly int TerrainHeightProperty = ShaderNames.Id("_Height");
    public static readonly int TerrainSizeProperty = ShaderNames.Id("_Size");

    // Half a tile and half a texel, so that texel centres fall on the corners of the height grid.
    private const float HalfView = 401.5625f;
    private const float Near = 100;
    private const float Far = 900;

    private static readonly Matrix4x4 _projectionMatrix = Matrix4x4.CreateScale(1 / HalfView, 1 / HalfView, -2 / (Far - Near)) *
                                                          Matrix4x4.CreateTranslation(0, 0, -(Far + Near) / (Far - Near));

    private readonly IdRegistry<(Mesh Mesh, Material Material)> _groundMeshes = new();
    private (Quadrants Flag, QuadrantData Data, EntityQuery Modifiers)[] _quadrants = [];
    private Material _calculateTerrainNormals = null!;
    private TerrainArrays _arrays = null!;
    private Quadrants _toRebuild;

    public override int Order => SystemOrder.Terrain;

    private bool IsInitialized => _quadrants.Length > 0;

    /// <summary>Does nothing in the scenario editor. The caller keeps ownership of the arrays.</summary>
    public void Init(
        (TerrainCollider Tl, TerrainCollider Tr, TerrainCollider Bl, TerrainCollider Br) tiles, Material calculateNormals, TerrainArrays arrays,
        (int Tl, int Tr, int Bl, int Br) slices)
    {
        if (Environment.IsScenarioEditor) return;
        RestoreQuadrants();
        _arrays = arrays;
        _quadrants =
        [
            (Quadrants.TopLeft, new QuadrantData(tiles.Tl, slices.Tl, "Top Left"), ModifiersWith<TopLeftQuadrantTag>()),
            (Quadrants.TopRight, new QuadrantData(tiles.Tr, slices.Tr, "Top Right"), ModifiersWith<TopRightQuadrantTag>()),
            (Quadrants.BottomLeft, new QuadrantData(tiles.Bl, slices.Bl, "Bottom Left"), ModifiersWith<BottomLeftQuadrantTag>()),
            (Quadrants.BottomRight, new QuadrantData(tiles.Br, slices.Br, "Bottom Right"), ModifiersWith<BottomRightQuadrantTag>()),
        ];
        _calculateTerrainNormals = calculateNormals;
        PrepareCalculateTerrainNormals(_quadrants[0].Data.Data);
    }

    /// <summary>Registers the pair at its first use. Ids are valid until <see cref="Dispose"/>.</summary>
    public int GetMeshMaterialId((Mesh Mesh, Material Material) pair) => _groundMeshes.IdOf(pair);

    /// <summary>Requests are coalesced until the next update after <see cref="Init"/>.</summary>
    public void MarkRebuild(Quadrants quadrants) => _toRebuild |= quadrants;

    /// <summary>Restores the authored heights and forgets the meshes.</summary>
    public void Dispose()
    {
        if (!IsInitialized) return;
        _groundMeshes.Clear();
        RestoreQuadrants();
    }

    protected override EntityQuery? CreateQuery() => null;

    protected override void OnUpdate()
    {
        if (!IsInitialized) return;
        var pending = _toRebuild;
        _toRebuild = Quadrants.None;
        foreach (var (flag, quadrant, modifiers) in _quadrants)
        {
            if ((pending & flag) != 0) RenderQuadrant(quadrant, modifiers);
        }
    }

    protected override void OnDestroyed() => Dispose();

    private EntityQuery ModifiersWith<TTag>() => World.Query(typeof(TTag), typeof(TerrainModifier), typeof(LocalToWorld));

    private void PrepareCalculateTerrainNormals(TerrainData tile)
    {
        _calculateTerrainNormals.Values.SetFloat(TerrainHeightProperty, tile.Size.Y);
        _calculateTerrainNormals.Values.SetFloat(TerrainSizeProperty, tile.Size.X);
    }

    private void RestoreQuadrants()
    {
        foreach (var quadrant in _quadrants) quadrant.Data.Dispose();
        _quadrants = [];
    }

    private void RenderQuadrant(QuadrantData quadrant, EntityQuery modifiers)
    {
        var commands = new DrawCommands();
        commands.Begin(quadrant.TargetHeightTexture, quadrant.WorldToCameraMatrix * _projectionMatrix);
        commands.Clear(Color.Clear);
        commands.Copy(quadrant.SourceHeight, quadrant.TargetHeightTexture);
        foreach (var (id, placements) in CollectByMesh(modifiers))
        {
            var (mesh, material) = _groundMeshes[id];
            material.Values.SetFloat(TerrainHeightProperty, quadrant.Data.Size.Y);
            commands.Draw(mesh, 0, material, [.. placements]);
        }

        commands.Copy(quadrant.TargetHeightTexture, quadrant.Data.Textures.Normals, _calculateTerrainNormals);
        _arrays.CopySlice(commands, quadrant.Data.Textures, quadrant.TerrainArrayIndex);
        commands.Execute();
    }

    private SortedDictionary<int, List<Matrix4x4>> CollectByMesh(EntityQuery modifiers)
    {
        var byMesh = new SortedDictionary<int, List<Matrix4x4>>();
        foreach (var entity in modifiers)
        {
            // A modifier can outlive its mesh's registration.
            var id = World.Get<TerrainModifier>(entity).MeshIndex;
            if (!_groundMeshes.Contains(id)) continue;
            if (!byMesh.TryGetValue(id, out var placements)) byMesh[id] = placements = [];
            placements.Add(World.Get<LocalToWorld>(entity).Matrix);
        }

        return byMesh;
    }
}

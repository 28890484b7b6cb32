using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>Keeps the meshes and materials of fences by id, and makes new pieces drawable.</summary>
public sealed class SetMeshMaterialComponentSystem : EntitySystem
{
    private readonly IdRegistry<Mesh> _availableMeshes = new();
    private readonly IdRegistry<Material> _availableMaterials = new();
    private readonly List<Entity> _pieces = [];

    public override int Order => GenerateFenceSystemGroup.SetMeshes;

    public int[] GetIndicesForMeshes(IReadOnlyList<Mesh?> meshes) =>
        [.. meshes.Select(mesh => EngineObject.IsMissing(mesh) ? MeshIdContainer.NoMesh : _availableMeshes.IdOf(mesh))];

    public int GetIndexForMaterial(Material material) => _availableMaterials.IdOf(material);

    protected override EntityQuery CreateQuery() => World.Query(typeof(AddMeshMaterial));

    protected override void OnUpdate()
    {
        Query.CopyTo(_pieces);
        foreach (var piece in _pieces)
        {
            var ids = World.Get<AddMeshMaterial>(piece);
            var mesh = _availableMeshes[ids.Mesh];

            // Twice the height range: a margin for pieces that a shader moves onto the ground.
            var center = mesh.Bounds.Center with { Y = (ids.HeightRange.X + ids.HeightRange.Y) / 2 };
            var size = mesh.Bounds.Size with { Y = 2 * (ids.HeightRange.Y - ids.HeightRange.X) };
            World.Set(piece, new RenderMesh(mesh, 0, _availableMaterials[ids.Material], ids.Layer, Bounds: Bounds.Around(center, size)));
            World.Remove<AddMeshMaterial>(piece);
        }
    }
}

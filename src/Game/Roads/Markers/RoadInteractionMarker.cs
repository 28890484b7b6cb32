namespace Korvex.Vantor.Core.Roads.HUD;

/// <summary>The marker of a single road point.</summary>
public sealed class RoadInteractionMarker : Component
{
    [Authored] private MeshRenderer _meshRenderer = null!;

    public void SetMeshRendererMaterial(Material material) => _meshRenderer.Material = material;
}

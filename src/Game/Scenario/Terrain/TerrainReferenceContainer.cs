using Korvex.Engine.Terrain;
using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>
/// The scenario scene's terrain tiles, which take their heights from the current map. Must be at the origin, because the
/// map's landscape is parented to it.
/// </summary>
public sealed class TerrainReferenceContainer : Component
{
    [Authored] private List<TerrainCollider> _terrainReferences = [];
    [Authored] private TerrainCollider? _topLeftQuadrant;
    [Authored] private TerrainCollider? _topRightQuadrant;
    [Authored] private TerrainCollider? _bottomLeftQuadrant;
    [Authored] private TerrainCollider? _bottomRightQuadrant;
    private SceneObject? _waterSceneObject;

    /// <summary>Row by row from the far left tile to the near right one.</summary>
    public IReadOnlyList<TerrainCollider> TerrainReferences => _terrainReferences;

    public TerrainCollider? TopLeftQuadrant => _topLeftQuadrant;

    public TerrainCollider? TopRightQuadrant => _topRightQuadrant;

    public TerrainCollider? BottomLeftQuadrant => _bottomLeftQuadrant;

    public TerrainCollider? BottomRightQuadrant => _bottomRightQuadrant;

    public bool IsTerrainActive => _terrainReferences.Count > 0 && _terrainReferences[0].IsActiveAndEnabled;

    /// <summary>Null when the scenario's scene is not loaded or has none.</summary>
    public static TerrainReferenceContainer? FindInScenario() =>
        Scenes.ByName(nameof(VantorScenes.Scenario)) is { } scene ? Find.FirstIn<TerrainReferenceContainer>(scene, includeInactive: true) : null;

    /// <summary>Needs data for every tile.</summary>
    public void LoadTerrainData(IReadOnlyList<TerrainData> terrainData)
    {
        for (var i = 0; i < _terrainReferences.Count; i++) _terrainReferences[i].Data = terrainData[i];
    }

    public void LoadWater(SceneObject? template)
    {
        if (!IsMissing(template)) _waterSceneObject = Templates.Instantiate(template, Owner);
    }

    public void SetTerrainActive(bool active)
    {
        foreach (var terrain in _terrainReferences) terrain.Owner.SetActive(active);
    }

    protected override void OnDestroyed()
    {
        Destroy(_waterSceneObject);
        _waterSceneObject = null;
    }
}

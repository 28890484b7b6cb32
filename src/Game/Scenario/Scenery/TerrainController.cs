using Korvex.Engine.Terrain;

namespace Korvex.Utilities.Scenario;

/// <summary>Marks a tile that is only a backdrop for converted scenery: its collider is switched off at the start.</summary>
public sealed class TerrainController : Component
{
    [Authored] private TerrainCollider? _mTerrainCollider;
    [Authored] private TerrainRenderer? _mTerrain;
    [Authored] private SceneObject? _mCreatedSubsceneRoot;
    [Authored] private string _mCreatedSubsceneName = "GeneratedTrees";
    [Authored] private bool _mDisableSubSceneAfterConvert;

    public TerrainCollider? TerrainCollider => _mTerrainCollider;

    public TerrainRenderer? Terrain => _mTerrain;

    public SceneObject? CreatedSubsceneRoot => _mCreatedSubsceneRoot;

    public string CreatedSubsceneName => _mCreatedSubsceneName;

    public bool DisableSubSceneAfterConvert => _mDisableSubSceneAfterConvert;

    protected override void OnStarted()
    {
        if (!IsMissing(_mTerrainCollider)) _mTerrainCollider.Enabled = false;
    }
}

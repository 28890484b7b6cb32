/*
 * Loads the scenario scene additively when the component starts, then fills its terrain container
 * with one map's heights and water and applies the lighting and camera of one challenge setup. The
 * scenery scene comes last, a frame later, and only if the setup holds a valid key for it.
 */
using System.Collections;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System;
using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>Authoring preview of a challenge's terrain with its lighting and start camera, without starting the game.</summary>
public sealed class ScenarioPreview : Component
{
    [Authored] private MapTerrain _map = null!;
    [Authored] private ChallengeSetupSettings _setup = null!;

    protected override void OnStarted() => StartRoutine(Open());

    private IEnumerator Open()
    {
        // The container looked up next is part of this scene, so the routine waits for the load.
        yield return Scenes.Load(nameof(VantorScenes.Scenario), SceneMode.Additive);
        var terrain = Find.First<TerrainReferenceContainer>()!;
        terrain.LoadTerrainData(_map.TerrainTiles);
        terrain.LoadWater(_map.ChallengeWaterTemplate);
        EnvironmentSetupHelper.SetupEnvironment(_setup);
        var view = _setup.ChallengeCameraSetup;
        Camera.Main!.Transform.SetPositionAndRotation(view.DioramaCameraPosition, Rotations.Euler(view.DioramaCameraRotationEuler));
        yield return null;
        if (_setup.StaticAssetsScene.RuntimeKeyIsValid())
            App.Assets.LoadScene(_setup.StaticAssetsScene, SceneMode.Additive);
    }
}

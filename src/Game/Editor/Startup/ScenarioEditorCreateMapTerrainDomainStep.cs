/*
 * Puts terrain, water and a terrain data reader in place for the scenario scene, and for an active
 * terrain also the controller and ITerrainService. RunLogicInternal finds the scene's container,
 * picks the map path and passes the loaded map to CreateDomain. The ids in the constructor make it
 * depend on the service scope, the loaded scene and the area bounds. The reader's removal and the
 * controller's disposal are registered right where each is set up.
 */
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Controllers;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Loads the current map's terrain into the scene. Without a map it loads the sandbox's, deactivated.</summary>
public sealed class ScenarioEditorCreateMapTerrainDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.CreateMapTerrain, [ApplicationSteps.ServiceScope, CoreSteps.LoadScene, CoreSteps.AreaBounds], initParams)
{
    protected override void RunLogicInternal()
    {
        if (TerrainReferenceContainer.FindInScenario() is not { } container)
        {
            OnError("The scenario scene has no TerrainReferenceContainer.");
            return;
        }

        var editor = DataReaders.Cache.Require<ScenarioEditorDataReader>();
        // Must happen before CreateDomain, which reads IsTerrainActive and stops after the reader,
        // so the sandbox gets no controller or terrain service.
        if (!editor.HasMap) container.SetTerrainActive(false);
        var path = editor.HasMap ? ScenarioEditorPaths.Map(editor.GetCurrentLoadedMapName()!) : ScenarioEditorConstants.DEFAULT_MAP_PATH;
        // A missing map is only logged and the step still succeeds, whereas a missing container
        // fails it.
        if (ScenarioEditorUtilitiesProvider.GetUtilities().LoadAssetAtPath<MapTerrain>(path) is { } map) CreateDomain(map, container);
        else Logger.Error("There was no map terrain found at the path {0} when loading the scenario editor terrain.", path);
        OnSuccess();
    }

    private void CreateDomain(MapTerrain map, TerrainReferenceContainer container)
    {
        container.LoadTerrainData(map.TerrainTiles);
        container.LoadWater(map.ChallengeWaterTemplate);
        // Reader and writer must share this one object, so that changes made through the service
        // show up in the reader.
        var data = new TerrainTransientData();
        var reader = new TerrainDataReader(data);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<TerrainDataReader>);
        if (!container.IsTerrainActive) return;

        // The registry's reference is weak; the dispose registration keeps the controller alive.
        var controller = new TerrainController(new EcsTerrainAdapter(container));
        ContextRegistry.Register(controller);
        InitParams.RegisterResponse(controller.Dispose);
        InitParams.ServiceLocator.Bind<ITerrainService>(new TerrainService(new TerrainDataWriter(data), reader, new TerrainAdapter(container)), Scope);
    }
}

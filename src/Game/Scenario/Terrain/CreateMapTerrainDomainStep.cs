using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Loads the terrain of the challenge's map into the scene.</summary>
public sealed class CreateMapTerrainDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.CreateMapTerrain,
        [ApplicationSteps.ServiceScope, CoreSteps.LoadScene, CoreSteps.AreaBounds, CoreSteps.BuildAreaCreation],
        initParams)
{
    protected override void RunLogicInternal()
    {
        var container = TerrainReferenceContainer.FindInScenario();
        if (container is null) OnError("The scenario scene has no TerrainReferenceContainer.");
        else if (CurrentChallenge.Resource is not { } challenge) OnError("Could not retrieve ChallengeBalancing from current challenge.");
        else Assets.LoadAsset<MapTerrain>(challenge.Map.AssetId, map => OnLoaded(map, challenge.Map.AssetId, container));
    }

    private void OnLoaded(MapTerrain? map, string assetId, TerrainReferenceContainer container)
    {
        if (InitParams.IsAreaLeft) return;
        if (map is null) Logger.Error("Could not load MapTerrain data for map '{0}'", assetId);
        else CreateDomain(map, container);
        TaskRunner.Start(CompleteInNextFrame());
    }

    /// <summary>The land is built on the terrain at the end of this frame, which makes it long enough without the steps that follow.</summary>
    private async Task CompleteInNextFrame()
    {
        await 0f;
        OnSuccess();
    }

    private void CreateDomain(MapTerrain map, TerrainReferenceContainer container)
    {
        container.LoadTerrainData(map.TerrainTiles);
        container.LoadWater(map.ChallengeWaterTemplate);
        var data = new TerrainTransientData();
        var reader = new TerrainDataReader(data);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<TerrainDataReader>);
        InitParams.ServiceLocator.Bind<ITerrainService>(
            new TerrainService(new TerrainDataWriter(data), reader, new TerrainAdapter(container)), Scope);
    }
}

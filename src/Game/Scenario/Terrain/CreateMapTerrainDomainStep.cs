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

    /// <summary>
    /// The land is built when its object starts. That takes long enough to get a frame of its own: the object is created at the end of this
    /// one, and the steps that follow run after the next.
    /// </summary>
    private void OnLoaded(MapTerrain? map, string assetId, TerrainReferenceContainer container)
    {
        if (InitParams.IsAreaLeft) return;
        if (map is null) Logger.Error("Could not load MapTerrain data for map '{0}'", assetId);
        QuendelContainer.Get<IRoutineRunner>().Invoke(Guard(() =>
        {
            if (InitParams.IsAreaLeft) return;
            if (map is not null) CreateDomain(map, container);
            TaskRunner.Start(CompleteAfterNextFrame());
        }), 0f);
    }

    private async Task CompleteAfterNextFrame()
    {
        await 0f;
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

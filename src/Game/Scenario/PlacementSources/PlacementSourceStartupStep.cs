/*
 * Builds the reader and the service's writer around the same transient model, so that masks set
 * through the service are the ones PlacementSourceDataReader checks.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.PlacementSources.Services;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Publishes the edit permissions of the content layers.</summary>
public sealed class PlacementSourceStartupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.PlacementSource, [ApplicationSteps.AreaModel], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().PlacementSourceModel.TransientModel;
        DataReaders.Cache.Add(new PlacementSourceDataReader(model));
        // Pairs the Add above with its removal, so that the cache need not keep a reader of this
        // scenario's model.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<PlacementSourceDataReader>);
        InitParams.ServiceLocator.Bind<IPlacementSourceService>(new PlacementSourceService(new PlacementSourceDataWriter(model)), Scope);
        OnSuccess();
    }
}

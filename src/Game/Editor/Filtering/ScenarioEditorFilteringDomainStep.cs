using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.ScenarioEditor.Filtering;
using Korvex.Vantor.System.Startup;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Binds the editor's filtering reader and service in place of the game's.</summary>
public sealed class ScenarioEditorFilteringDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Filtering, [ApplicationSteps.Balancing, ApplicationSteps.Tags], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().ScenarioEditorFilteringModel.TransientModel;
        DataReaders.Cache.Add<FilteringDataReader>(new ScenarioEditorFilteringDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<FilteringDataReader>);
        InitParams.ServiceLocator.Bind<IFilteringService>(new ScenarioEditorFilteringService(new ScenarioEditorFilteringDataWriter(model)), Scope);
        OnSuccess();
    }
}

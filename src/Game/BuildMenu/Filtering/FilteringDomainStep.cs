/*
 * Connects the build menu's filter at startup by giving one transient model to both the reader and
 * the writer, so that they share its state.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Prepares the filter of the build menu.</summary>
public sealed class FilteringDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Filtering, [ApplicationSteps.Balancing, ApplicationSteps.Tags], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().FilteringModel.TransientModel;
        DataReaders.Cache.Add(new FilteringDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<FilteringDataReader>);
        // Comes after the reader is added, because the service requires it from the cache while it
        // is being constructed.
        InitParams.ServiceLocator.Bind<IFilteringService>(new FilteringService(new FilteringDataWriter(model)), Scope);
        OnSuccess();
    }
}

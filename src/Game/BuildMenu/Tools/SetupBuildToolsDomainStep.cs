/*
 * Builds the reader and the writer of the build tools on one shared model, so that the service
 * compares a requested tool with what it last stored.
 */
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the reader and the service of the active build tool.</summary>
public sealed class SetupBuildToolsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.BuildTools, [ApplicationSteps.AreaModel], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().BuildToolsModel.TransientModel;
        var reader = new BuildToolsDataReader(model);
        InitParams.ServiceLocator.Bind<IBuildToolsService>(new BuildToolsService(reader, new BuildToolsDataWriter(model)), Scope);
        // Other code gets the same reader that the service uses; the next line registers the
        // matching removal.
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<BuildToolsDataReader>);
        OnSuccess();
    }
}

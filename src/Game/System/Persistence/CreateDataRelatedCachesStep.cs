/*
 * Adds the config reader to the shared cache under its interface and hands InitParams the matching
 * removal, because a second Add under that type would throw.
 */
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Registers the config reader.</summary>
public sealed class CreateDataRelatedCachesStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.DataCaches, [], initParams)
{
    protected override void RunLogicInternal()
    {
        DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IConfigDataReader>);
        OnSuccess();
    }
}

using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Creates the <see cref="MetaDataModel"/>, which lasts for one visit to the main menu.</summary>
public sealed class CreateMetaModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError)
    : CreateAreaModelStep<MetaDataModel>(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    protected override void LoadModel(RuntimeDataCache runtimeDataCache) => runtimeDataCache.Add(new MetaDataModel { VotingModel = new() });
}

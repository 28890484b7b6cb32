using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>
/// Creates the <see cref="ApplicationDataModel"/>, which keeps filters, challenges, tags and errors until the next restart.
/// </summary>
public sealed class CreateApplicationModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError)
    : CreateAreaModelStep<ApplicationDataModel>(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    protected override void LoadModel(RuntimeDataCache runtimeDataCache) => runtimeDataCache.Add(new ApplicationDataModel
    {
        FilteringModel = new(),
        ChallengesModel = new(),
        TagsModel = new(),
        ErrorsModel = new(),
    });
}

/*
 * Lets an area without data pass through the common model step: the base class calls LoadModel
 * once its default Load has yielded true, and removes the empty model when the area is left.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>For areas that keep no data.</summary>
public sealed class CreateSimpleSceneModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError)
    : CreateAreaModelStep<SimpleSceneDataModel>(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    protected override void LoadModel(RuntimeDataCache runtimeDataCache) => runtimeDataCache.Add(new SimpleSceneDataModel());
}

using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.System.Startup;

/// <summary>Puts the area's data model into the cache, and takes it out again when the area is left.</summary>
public abstract class CreateAreaModelStep<TGameAreaModel> : BaseLoadingStep
    where TGameAreaModel : class, IGameAreaModel
{
    private readonly RuntimeDataCache _runtimeDataCache;
    private readonly Action<Action> _registerDispose;
    private bool _isAreaLeft;

    protected CreateAreaModelStep(
        RuntimeDataCache runtimeDataCache,
        Action<Action> registerDispose,
        ILogger logger,
        SuccessCallback? onSuccess,
        ErrorCallback? onError,
        IReadOnlyList<TaskID>? prerequisites = null)
        : base(logger, onSuccess, onError, ApplicationSteps.AreaModel, prerequisites) =>
        (_runtimeDataCache, _registerDispose) = (runtimeDataCache, registerDispose);

    protected override void RunLogicInternal()
    {
        _registerDispose(() => _isAreaLeft = true);
        TaskRunner.Start(Load(), OnLoaded, exception => OnException(exception));
    }

    /// <summary>Fetches what the model is made from. False fails the step.</summary>
    protected virtual Task<bool> Load() => global::System.Threading.Tasks.Task.FromResult(true);

    /// <summary>Makes the model and adds it to the cache under <typeparamref name="TGameAreaModel"/>.</summary>
    protected abstract void LoadModel(RuntimeDataCache runtimeDataCache);

    private void OnLoaded(bool isLoaded)
    {
        // The cache may hold the model of the next visit by now.
        if (_isAreaLeft) return;
        if (!isLoaded)
        {
            OnError("There was an error when waiting for loading in a create area model step.");
            return;
        }

        try
        {
            LoadModel(_runtimeDataCache);
        }
        catch
        {
            // Half a model would stand in the way of the next attempt.
            if (_runtimeDataCache.Contains<TGameAreaModel>()) _runtimeDataCache.Remove<TGameAreaModel>();
            throw;
        }

        _registerDispose(_runtimeDataCache.Remove<TGameAreaModel>);
        OnSuccess();
    }
}

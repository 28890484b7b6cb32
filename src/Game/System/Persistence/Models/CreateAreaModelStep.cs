using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.System.Startup;

/// <summary>Adds the area's data model to the cache, and removes it when the area is left.</summary>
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

    /// <summary>Loads the model's source data. Returning false fails the step.</summary>
    protected virtual Task<bool> Load() => global::System.Threading.Tasks.Task.FromResult(true);

    /// <summary>Creates the model and adds it to the cache under <typeparamref name="TGameAreaModel"/>.</summary>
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
            // A partial model would block the next attempt.
            if (_runtimeDataCache.Contains<TGameAreaModel>()) _runtimeDataCache.Remove<TGameAreaModel>();
            throw;
        }

        _registerDispose(_runtimeDataCache.Remove<TGameAreaModel>);
        OnSuccess();
    }
}

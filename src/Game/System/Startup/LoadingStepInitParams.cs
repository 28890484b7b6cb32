using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Persistence;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Startup;

/// <summary>What an area hands to each of its loading steps.</summary>
public sealed class LoadingStepInitParams
{
    public LoadingStepInitParams(
        ServiceScope scope,
        ServiceLocator serviceLocator,
        ILogger logger,
        Action<Action> registerResponse,
        Task.SuccessCallback completeTask,
        Task.ErrorCallback genericErrorCallback,
        RuntimeDataCache runtimeDataCache)
    {
        (Scope, ServiceLocator, Logger, RuntimeDataCache) = (scope, serviceLocator, logger, runtimeDataCache);
        (CompleteTask, GenericErrorCallback) = (completeTask, genericErrorCallback);
        RegisterResponse = undo =>
        {
            if (IsAreaLeft) undo();
            else registerResponse(undo);
        };
        registerResponse(() => IsAreaLeft = true);
    }

    /// <summary>Where the steps bind their services.</summary>
    public ServiceScope Scope { get; }

    public ServiceLocator ServiceLocator { get; }

    public ILogger Logger { get; }

    /// <summary>Takes an action that undoes what the step did; they run in this order when the area is left, later ones at once.</summary>
    public Action<Action> RegisterResponse { get; }

    public Task.SuccessCallback CompleteTask { get; }

    public Task.ErrorCallback GenericErrorCallback { get; }

    public RuntimeDataCache RuntimeDataCache { get; }

    /// <summary>What a step asked for may still arrive then, and has nowhere to go.</summary>
    public bool IsAreaLeft { get; private set; }

    /// <summary>Null outside the application's own steps.</summary>
    public SoftResetWarning? SoftResetWarning { get; set; }
}

using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Persistence;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Startup;

/// <summary>What every loading step gets from its area: services, logger, and where to register its clean-up.</summary>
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

    /// <summary>The scope in which the steps bind their services.</summary>
    public ServiceScope Scope { get; }

    public ServiceLocator ServiceLocator { get; }

    public ILogger Logger { get; }

    /// <summary>
    /// Registers a cleanup action. Actions run in registration order when the area is left, or immediately if it has
    /// already been left.
    /// </summary>
    public Action<Action> RegisterResponse { get; }

    public Task.SuccessCallback CompleteTask { get; }

    public Task.ErrorCallback GenericErrorCallback { get; }

    public RuntimeDataCache RuntimeDataCache { get; }

    /// <summary>Check this in async callbacks: a load may complete after the area was left.</summary>
    public bool IsAreaLeft { get; private set; }

    /// <summary>Null outside the application's own steps.</summary>
    public SoftResetWarning? SoftResetWarning { get; set; }
}

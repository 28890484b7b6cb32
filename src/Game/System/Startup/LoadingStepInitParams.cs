using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Persistence;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Startup;

/// <summary>What an area hands to each of its loading steps.</summary>
public sealed class LoadingStepInitParams(
    ServiceScope scope,
    ServiceLocator serviceLocator,
    ILogger logger,
    Action<Action> registerResponse,
    Task.SuccessCallback completeTask,
    Task.ErrorCallback genericErrorCallback,
    RuntimeDataCache runtimeDataCache)
{
    /// <summary>Where the steps bind their services.</summary>
    public ServiceScope Scope { get; } = scope;

    public ServiceLocator ServiceLocator { get; } = serviceLocator;

    public ILogger Logger { get; } = logger;

    /// <summary>Takes an action that undoes what the step did; they run in this order when the area is left.</summary>
    public Action<Action> RegisterResponse { get; } = registerResponse;

    public Task.SuccessCallback CompleteTask { get; } = completeTask;

    public Task.ErrorCallback GenericErrorCallback { get; } = genericErrorCallback;

    public RuntimeDataCache RuntimeDataCache { get; } = runtimeDataCache;

    /// <summary>Null outside the application's own steps.</summary>
    public SoftResetWarning? SoftResetWarning { get; set; }
}

using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>
/// Base of the game's areas: finds or spawns the scene references of the area, runs its loading steps and, on disposal, the
/// dispose actions that they registered.
/// </summary>
public abstract class GameAreaContext<TObjectDependencies> : LoadingStepHandler, IGameAreaContext
    where TObjectDependencies : ContextDependencies
{
    private readonly List<Action> _disposeActions = [];
    private TObjectDependencies? _objectDependencies;

    protected GameAreaContext(ILogger logger, bool sequentialLoadingSteps, bool showDebugView)
        : base(logger, sequentialLoadingSteps, showDebugView)
    {
    }

    public virtual string ObjectDependenciesTemplatePathInResources => "Prefabs/" + typeof(TObjectDependencies).Name;

    /// <summary>Available from <see cref="OnInitialization"/> on.</summary>
    protected TObjectDependencies ObjectDependencies =>
        _objectDependencies ?? throw new InvalidOperationException($"{GetType().Name} is not initialized yet.");

    public async Task Initialize()
    {
        _objectDependencies = Find.First<TObjectDependencies>() ?? SpawnDependencies();
        Scenes.Keep(_objectDependencies.Owner);

        if (!QuendelContainer.HasBind<IRoutineRunner>()) QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        if (!QuendelContainer.HasBind<IUpdateProvider>())
        {
            QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);
        }

        OnInitialization();
        StartLoading(QuendelContainer.Get<IRoutineRunner>());
        await new Func<bool>(() => IsExecutionCompleted || IsStopped);
        if (!IsExecutionCompleted) throw new OperationCanceledException($"{GetType().Name} was disposed while it loaded.");
        Logger.Info("Finished context initialization");
    }

    /// <summary>
    /// Stops loading, then runs the registered dispose actions. An action that throws is logged and the others still run,
    /// so that a soft reset always completes.
    /// </summary>
    public virtual void Dispose()
    {
        Logger.Info("Disposing {0} context", GetType().FullName);
        StopExecution();
        foreach (var action in _disposeActions.ToArray()) RunDisposeAction(action);
        _disposeActions.Clear();
        if (!EngineObject.IsMissing(_objectDependencies)) EngineObject.Destroy(_objectDependencies.Owner);
        GC.SuppressFinalize(this);
    }

    /// <summary>Runs before the steps are built.</summary>
    protected virtual void OnInitialization()
    {
    }

    /// <summary>Registers a step's cleanup action. If the area has been left already, it runs immediately.</summary>
    protected void RegisterDispose(Action action)
    {
        Logger.Info("Registering dispose action");
        if (IsStopped) RunDisposeAction(action);
        else _disposeActions.Add(action);
    }

    private void RunDisposeAction(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Logger.Error(exception, "A dispose action of {0} failed", GetType().FullName);
        }
    }

    private TObjectDependencies SpawnDependencies()
    {
        var template = App.Assets.LoadResource<SceneObject>(ObjectDependenciesTemplatePathInResources);
        if (template?.GetComponent<TObjectDependencies>() is not { } dependencies)
        {
            throw new NotSupportedException(
                $"The context '{GetType().Name}' cannot be initialized. A context dependencies prefab for the type " +
                $"'{typeof(TObjectDependencies).Name}' was not found in the Resources folder.");
        }

        var copy = Templates.Instantiate(dependencies);
        copy.Name = typeof(TObjectDependencies).Name;
        return copy;
    }
}

using Korvex.Engine.Devices;
using Korvex.Engine.Terrain;
using Korvex.Landscape;
using Korvex.Quendel.BootstrapSystem.Runtime;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.UiSystem.Visual;
using Korvex.Vantor.Core;
using Korvex.Vantor.Meta;
using Korvex.Vantor.ScenarioEditor.Startup;
using Korvex.Vantor.System.EditorBridge;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Owns what outlives every area of one start: the services, the areas' data models and the list of areas visited. The rest
/// of the game reaches it through <see cref="IGameAreaService"/>.
/// </summary>
public sealed class VantorGameAreaManager : GameAreaManager
{
    private readonly ServiceLocator _services = new(LoggerProvider.Get<ServiceLocator>());
    private readonly RuntimeDataCache _runtimeDataCache = new();
    private readonly List<GameArea> _contextHistory = [];

    public VantorGameAreaManager()
        : base(LoggerProvider.Get<VantorGameAreaManager>())
    {
    }

    /// <summary>The areas requested since start-up, oldest first. A live list.</summary>
    public IReadOnlyList<GameArea> ContextHistory => _contextHistory;

    /// <summary>Completes when the area is loaded, or when it is left before that.</summary>
    /// <param name="gameArea">The area to load.</param>
    /// <param name="reload">True to reload the current area.</param>
    /// <param name="scene">The scene for areas that take one.</param>
    public async Task LoadContext(GameArea gameArea, bool reload, string scene)
    {
        Logger.Info("Loading context for {0} area...", gameArea);
        if (gameArea == GameArea.Core)
        {
            StartupProfile.ContinueWithScenario(typeof(Ground).Assembly, typeof(LandModel).Assembly);
            ScenarioFiles.ReadAhead();
        }

        await (gameArea switch
        {
            GameArea.Core => Load(() => new CoreContext(_runtimeDataCache, _services, ContextHistory)),
            GameArea.DevelopmentUi => Load(() => new SimpleSceneContext(scene, _runtimeDataCache, _services, ContextHistory)),
            GameArea.EmptyScene => Load(() => new EmptySceneContext(scene, _runtimeDataCache, _services, ContextHistory)),
            GameArea.TutorialFork => Load(() => new TutorialForkContext(_runtimeDataCache, _services, ContextHistory)),
            GameArea.ScenarioEditor when Environment.IsScenarioEditor => Load(() => new ScenarioEditorContext(_runtimeDataCache, _services, ContextHistory)),
            GameArea.ScenarioEditor => throw new ArgumentOutOfRangeException(nameof(gameArea), gameArea, "The game has no such area."),
            _ when gameArea == GameArea.Meta || string.IsNullOrEmpty(scene) => Load(() => new MetaContext(_runtimeDataCache, _services, ContextHistory)),
            _ => Load(() => new SimpleSceneContext(scene, _runtimeDataCache, _services, ContextHistory)),
        });
        Logger.Info("Finished loading context for {0} area.", gameArea);

        async Task Load<TContext>(Func<TContext> createContext)
            where TContext : class, IGameAreaContext
        {
            // A load that will be rejected must not cover the current area with the loading screen.
            if (IsActive<TContext>() == reload) await ShowLoadingState();
            _contextHistory.Add(gameArea);
            try
            {
                await (reload ? ReloadCurrentArea(createContext) : LoadArea(createContext));
            }
            catch (OperationCanceledException)
            {
                Logger.Info("The {0} area was left while it loaded.", gameArea);
            }
            catch (Exception exception)
            {
                LoadingFailure.Show(exception);
                throw;
            }
            finally
            {
                if (gameArea == GameArea.Core) App.Assets.ReadAhead([]);
            }
        }
    }

    protected override IGameAreaContext CreateApplicationContext<TGameArea>(TGameArea gameArea)
    {
        Environment.IsScenarioEditor = gameArea is GameArea.ScenarioEditor;
        EditorInfrastructureProvider.Instance.RuntimeDataCache = _runtimeDataCache;
        IService[] services = [new VantorGameAreaService(this)];
        return Environment.IsScenarioEditor
            ? new ScenarioEditorApplicationContext(_runtimeDataCache, _services, ContextHistory, services)
            : new ApplicationContext(_runtimeDataCache, _services, ContextHistory, services);
    }

    private static async Task ShowLoadingState()
    {
        var director = QuendelContainer.Get<IUiDirector>();
        if (!director.TryGetCurrentActiveState(out _)) return;
        await director.SwitchAllStates<LoadingState>(
            new LoadingStatePopulationParams(), UiTransitionTiming.ReversedSuccessively, UiTransitionSorting.Above);
    }
}

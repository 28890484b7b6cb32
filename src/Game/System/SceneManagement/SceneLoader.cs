/*
 * Loads one scene as the active one through the global ISceneManager, behind the loading screen
 * and with the root scene preserved. A component copies its authored fields when it is created,
 * Setup can replace them, and LoadScene passes them to the static Load. A static flag turns away
 * further LoadScene calls until the running one has ended.
 */
namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Opens an authored scene behind the loading screen. Only one loader can run at a time.</summary>
public class SceneLoader : Component
{
    private static readonly ILogger _logger = LoggerProvider.Get<SceneLoader>();
    private static readonly HostValue<bool> _isSceneLoading = new(static () => false);

    [Authored] private string _sceneNameField = "";
    [Authored] private float _artificialLoadingDelayField;
    [Authored] private bool _loadScenarioOverlayUIField;

    private string _sceneName = "";
    private float _artificialLoadingDelay;
    private bool _loadScenarioOverlayUI;

    /// <summary>The callback is invoked when the load is over, whether it succeeded or not.</summary>
    public static void Load(string? sceneName, bool loadScenarioOverlayUi, float delay, Action onLoadFinished)
    {
        if (string.IsNullOrEmpty(sceneName))
        {
            _logger.Error("Tried to load a scene with an empty string for the name.");
            onLoadFinished();
            return;
        }

        var definition = SceneLoadDefinition.LoadActiveScene(sceneName)
            .OnLoadFinish(onLoadFinished)
            .OnLoadFail(onLoadFinished)
            .ShowLoadingScreen(VantorScenes.LoadingScreen)
            .LoadingScreenArtificialDelay(delay)
            .PreserveScene(VantorScenes.Root);
        // LoadAsync reads the definition as soon as it is called, so the overlay has to be added
        // before that.
        if (loadScenarioOverlayUi) definition.ThenLoad(VantorScenes.ScenarioOverlay);
        GlobalServices.Require<ISceneManager>().LoadAsync(definition);
    }

    /// <summary>
    /// Call it after OnCreated, which runs Setup with the authored fields and would overwrite
    /// earlier values.
    /// </summary>
    public void Setup(string sceneName, bool loadScenarioOverlayUi, float artificialLoadingDelay)
    {
        _sceneName = sceneName;
        _loadScenarioOverlayUI = loadScenarioOverlayUi;
        _artificialLoadingDelay = artificialLoadingDelay;
    }

    public void LoadScene()
    {
        if (_isSceneLoading.Value) return;
        // Set before Load, because an empty name invokes the callback inside that call; set
        // afterwards, the flag would stay true and block later loads.
        _isSceneLoading.Value = true;
        Load(_sceneName, _loadScenarioOverlayUI, _artificialLoadingDelay, static () => _isSceneLoading.Value = false);
    }

    protected override void OnCreated() => Setup(_sceneNameField, _loadScenarioOverlayUIField, _artificialLoadingDelayField);
}

/*
 * Collects the settings of a scene change and loads nothing itself. A factory method or
 * constructor fixes the first scene and the active flag; the chained methods then alter this same
 * instance and return it, and GetData bundles the result. Overloads taking VantorScenes convert to
 * the scene name and forward, so everything is held by name. Contradictory settings are logged,
 * not rejected.
 */
namespace Korvex.Vantor.System.SceneManagement;

/// <summary>
/// Fluent description of a scene change: what to load, what to keep and what to show meanwhile. By default all other scenes
/// are unloaded.
/// </summary>
public sealed class SceneLoadDefinition
{
    private static readonly ILogger _logger = LoggerProvider.Get<SceneLoadDefinition>();

    /// <summary>
    /// In call order, with the constructor's scene first: LoadActiveScene("A").ThenLoad("B") gives
    /// A, B. Duplicates are kept.
    /// </summary>
    private readonly List<string> _scenesToLoad;
    /// <summary>
    /// A set, so preserving the same scene twice changes nothing.
    /// </summary>
    private readonly HashSet<string> _preserveScene = [];
    /// <summary>
    /// Can only be chosen at construction; ThenLoad leaves it as it is.
    /// </summary>
    private readonly bool _setActive;
    private string? _loadingScreen;
    private float _artificialLoadingDelay;
    private Action? _callback;
    private Action? _failureCallback;
    private bool _loadAdditive;

    public SceneLoadDefinition(VantorScenes newActiveScene, bool setActive)
        : this(newActiveScene.GetSceneName(), setActive)
    {
    }

    public SceneLoadDefinition(string newActiveScene, bool setActive)
    {
        _scenesToLoad = [newActiveScene];
        _setActive = setActive;
    }

    /// <summary>Loads the scene and makes it active, so that new objects are created in it.</summary>
    public static SceneLoadDefinition LoadActiveScene(VantorScenes scene) => new(scene, true);

    /// <inheritdoc cref="LoadActiveScene(VantorScenes)"/>
    public static SceneLoadDefinition LoadActiveScene(string scene) => new(scene, true);

    public static SceneLoadDefinition LoadScene(VantorScenes scene) => new(scene, false);

    public static SceneLoadDefinition LoadScene(string scene) => new(scene, false);

    public SceneLoadDefinition ThenLoad(VantorScenes scene) => ThenLoad(scene.GetSceneName());

    public SceneLoadDefinition ThenLoad(string scene)
    {
        _scenesToLoad.Add(scene);
        return this;
    }

    public SceneLoadDefinition PreserveScene(VantorScenes scene) => PreserveScene(scene.GetSceneName());

    public SceneLoadDefinition PreserveScene(string scene)
    {
        _preserveScene.Add(scene);
        return this;
    }

    public SceneLoadDefinition ShowLoadingScreen(VantorScenes scene) => ShowLoadingScreen(scene.GetSceneName());

    /// <summary>
    /// Holds one scene: a later call replaces the earlier choice.
    /// </summary>
    public SceneLoadDefinition ShowLoadingScreen(string scene)
    {
        _loadingScreen = scene;
        return this;
    }

    public SceneLoadDefinition LoadingScreenArtificialDelay(float delay)
    {
        _artificialLoadingDelay = delay;
        return this;
    }

    /// <summary>
    /// Keeps a single callback, so a second call replaces the first instead of adding to it.
    /// OnLoadFail does the same.
    /// </summary>
    public SceneLoadDefinition OnLoadFinish(Action callback)
    {
        _callback = callback;
        return this;
    }

    /// <summary>Called instead of the completion callback when a scene cannot be loaded.</summary>
    public SceneLoadDefinition OnLoadFail(Action callback)
    {
        _failureCallback = callback;
        return this;
    }

    /// <summary>
    /// Turns off the default unloading of other scenes; no method turns it back on for this
    /// instance.
    /// </summary>
    public SceneLoadDefinition LoadScenesAdditive()
    {
        _loadAdditive = true;
        return this;
    }

    public SceneLoadingDefinitionData GetData()
    {
        if (_loadingScreen is null && _artificialLoadingDelay != 0f)
            _logger.Warn("Specified a loading screen delay {0} without a loading screen", _artificialLoadingDelay);
        // An additive load unloads nothing, so there is nothing to preserve.
        if (_preserveScene.Count > 0 && _loadAdditive) _logger.Warn("Preserving scenes makes no sense when loading additive");
        // Passes the builder's own list and set, not copies, so finish all chained calls before
        // this one.
        return new SceneLoadingDefinitionData(
            _scenesToLoad, _preserveScene, _loadingScreen, _callback, _failureCallback, _setActive, _loadAdditive);
    }
}

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>What a scene manager is asked to load; see <see cref="SceneLoadDefinition"/>.</summary>
public readonly record struct SceneLoadingDefinitionData(
    IReadOnlyList<string> ScenesToLoad,
    IReadOnlyCollection<string> PreserveScene,
    string? LoadingScreen,
    Action? Callback,
    Action? FailureCallback,
    bool SetActive,
    bool LoadAdditive);

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Replaces the loaded scenes, and can cover the change with the loading screen.</summary>
public interface ISceneManager : IGlobalService
{
    /// <summary>Returns immediately; the definition's callback reports completion.</summary>
    void LoadAsync(SceneLoadDefinition sceneLoadingDefinition);
}

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Changes the loaded scenes.</summary>
public interface ISceneManager : IGlobalService
{
    /// <summary>Returns immediately; the definition's callback reports completion.</summary>
    void LoadAsync(SceneLoadDefinition sceneLoadingDefinition);
}

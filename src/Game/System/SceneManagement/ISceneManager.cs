using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Changes the loaded scenes.</summary>
public interface ISceneManager : IGlobalService
{
    /// <summary>Returns at once; the definition's callback tells when it is done.</summary>
    void LoadAsync(SceneLoadDefinition sceneLoadingDefinition);
}

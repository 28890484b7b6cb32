namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Published on the application bus when a scene change is complete.</summary>
public sealed class SceneLoadedMessage(SceneLoadingDefinitionData loadingDefinitionData) : INotification
{
    public SceneLoadingDefinitionData LoadingDefinitionData { get; } = loadingDefinitionData;
}

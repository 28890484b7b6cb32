using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Comes on the application's bus when a change of scenes is complete.</summary>
public sealed class SceneLoadedMessage(SceneLoadingDefinitionData loadingDefinitionData) : INotification
{
    public SceneLoadingDefinitionData LoadingDefinitionData { get; } = loadingDefinitionData;
}

using Korvex.Library.Component.Notification;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Vantor.ScenarioEditor.Services;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Published on the application bus when a challenge's file was found, just before the area reloads.</summary>
public readonly record struct ScenarioEditorChallengeLoadedNotification : INotification;

/// <summary>Opens a challenge by reloading the editor area. Unsaved edits are lost.</summary>
public sealed class ScenarioEditorChallengeLoader : IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorChallengeLoader>();

    private IGameAreaService _gameAreaService = null!;
    private IScenarioEditorService _editorService = null!;

    public void InitializeController(ServiceLocator services)
    {
        _gameAreaService = services.Require<IGameAreaService>();
        _editorService = GlobalServices.Require<IScenarioEditorService>();
    }

    /// <param name="currentMapName">Must be the current map.</param>
    /// <param name="challengeName">The challenge to open.</param>
    /// <param name="onComplete">Gets true once the area has reloaded, false when the challenge was not opened.</param>
    public void LoadChallenge(string? currentMapName, string? challengeName, Action<bool>? onComplete)
    {
        if (!ScenarioEditorPaths.IsValidName(currentMapName) || !ScenarioEditorPaths.IsValidName(challengeName))
        {
            _logger.Error("'{0}' of the map '{1}' is not a valid challenge name", challengeName, currentMapName);
            onComplete?.Invoke(false);
            return;
        }

        var path = ScenarioEditorPaths.Challenge(currentMapName, challengeName);
        if (!File.Exists(ScenarioEditorPaths.ToFullPath(path)))
        {
            _logger.Error("Challenge {0} not found!", path);
            onComplete?.Invoke(false);
            return;
        }

        _editorService.SetCurrentLoadedChallengeName(challengeName);
        NotificationBuses.Application.GetPublishAction<ScenarioEditorChallengeLoadedNotification>()();
        TaskRunner.Start(_gameAreaService.ReloadContext(GameArea.ScenarioEditor), () => onComplete?.Invoke(true));
    }

    /// <summary>Forgets the current challenge.</summary>
    public void ClearCache() => _editorService.SetCurrentLoadedChallengeName(null);

    public void Dispose()
    {
    }
}

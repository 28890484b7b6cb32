using Korvex.Vantor.Data;
using Korvex.Vantor.ScenarioEditor.Services;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Published on the application bus when a challenge's file was found, just before the area reloads.</summary>
public sealed class ScenarioEditorChallengeLoadedNotification : INotification;

/// <summary>Opens a challenge by reloading the editor area. Unsaved edits are lost.</summary>
public sealed class ScenarioEditorChallengeLoader : IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorChallengeLoader>();

    [Inject] private IGameAreaService _gameAreaService = null!;
    [Inject] private IScenarioEditorService _editorService = null!;

    /// <summary>
    /// Returns the reason why a challenge cannot be opened, or null. Reloading the area with it would end in a restart.
    /// </summary>
    public static string? FindProblem(string? mapName, string? challengeName)
    {
        if (!ScenarioEditorPaths.IsValidName(mapName) || !ScenarioEditorPaths.IsValidName(challengeName))
            return $"'{challengeName}' of the map '{mapName}' is not a valid challenge name";
        var path = ScenarioEditorPaths.Challenge(mapName, challengeName);
        if (!File.Exists(ScenarioEditorPaths.ToFullPath(path))) return $"Challenge {path} not found!";
        var map = ScenarioEditorPaths.Map(mapName);
        if (!File.Exists(ScenarioEditorPaths.ToFullPath(map))) return $"The land of this challenge is missing: there is no {Path.GetFileName(map)}.";

        var file = Path.GetFileName(path);
        if (ScenarioEditorUtilitiesProvider.GetUtilities().LoadChallengeSetup(challengeName, mapName) is not { } setup)
            return $"{file} is not a valid challenge setup. See the log for details.";
        try
        {
            SerializationUtils.DeserializeFromString<PersistentMapDataModel>(setup.MapContentJson)?.OnDeserialized();
            return null;
        }
        catch (Exception exception) when (exception is JsonException or InvalidDataException)
        {
            return $"The map in {file} is damaged: {exception.Message}";
        }
    }

    /// <param name="currentMapName">Must be the current map.</param>
    /// <param name="challengeName">The challenge to open.</param>
    /// <param name="onComplete">Gets true once the area has reloaded, false when the challenge was not opened.</param>
    public void LoadChallenge(string? currentMapName, string? challengeName, Action<bool>? onComplete)
    {
        if (FindProblem(currentMapName, challengeName) is { } problem)
        {
            _logger.Error("{0}", problem);
            onComplete?.Invoke(false);
            return;
        }

        _editorService.SetCurrentLoadedChallengeName(challengeName);
        NotificationBuses.Application.GetPublishAction<ScenarioEditorChallengeLoadedNotification>()();
        TaskRunner.Start(_gameAreaService.ReloadContext(GameArea.ScenarioEditor), () => onComplete?.Invoke(true));
    }

    /// <summary>Forgets the current challenge.</summary>
    public void ClearCache() => _editorService.SetCurrentLoadedChallengeName(null);
}

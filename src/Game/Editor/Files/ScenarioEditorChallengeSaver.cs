using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.EditorBridge;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Writes the edited map, or an empty one, as a challenge setup. Refusals and failures are shown in a dialog.</summary>
public sealed class ScenarioEditorChallengeSaver(ScenarioEditorAddressablesController addressablesController, IScenarioEditorUtilities editorUtilities)
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorChallengeSaver>();

    private readonly ScenarioEditorDataReader _editorData = DataReaders.Cache.Require<ScenarioEditorDataReader>();

    /// <summary>Saves the loaded challenge over itself; true when it was written.</summary>
    public bool PersistCurrentChallenge()
    {
        if (!_editorData.HasChallenge)
        {
            _logger.Error("Nothing was saved: no challenge is loaded");
            return false;
        }

        // Overwriting asks no question, so the task is already complete.
        return PersistChallenge(_editorData.GetCurrentLoadedMapName()!, _editorData.GetCurrentLoadedChallengeName()!, false, true).GetAwaiter().GetResult();
    }

    /// <summary>True when the challenge was written.</summary>
    public async Task<bool> PersistChallenge(string mapName, string challengeName, bool isCreatingNewBlankChallenge, bool isOverwritingExistingChallenge)
    {
        if (!ScenarioEditorPaths.IsValidName(mapName) || !ScenarioEditorPaths.IsValidName(challengeName)) return Refuse("Invalid Name", ScenarioEditorPaths.NameRule);

        if (ScenarioEditorContentUtils.FindVariant(ScenarioEditorContentUtils.GetChallengeNames(mapName), challengeName) is { } variant)
            return Refuse("Name In Use", $"There is already a challenge named {variant}.");

        // Files that were deleted or renamed outside the editor must not block their names.
        editorUtilities.Refresh();
        var path = ScenarioEditorPaths.Challenge(mapName, challengeName);
        var address = ScenarioEditorPaths.ChallengeAddress(mapName, challengeName);
        var fullPath = ScenarioEditorPaths.ToFullPath(path);
        var exists = File.Exists(fullPath);
        if (!exists && editorUtilities.IsAddressTaken(address)) return Refuse("Name In Use", $"Another asset already has the address {address}.");
        if (!await ValidateExport(exists, isCreatingNewBlankChallenge, isOverwritingExistingChallenge, Path.GetDirectoryName(fullPath)!)) return false;

        // A copy starts without scenery, but the loaded challenge keeps its own when it is saved under its name.
        var isLoaded = mapName == _editorData.GetCurrentLoadedMapName() && challengeName == _editorData.GetCurrentLoadedChallengeName();
        return Write(mapName, challengeName, () => ChallengeSetupPersistence.Persist(
            isCreatingNewBlankChallenge, isOverwritingExistingChallenge || isLoaded, isCreatingNewBlankChallenge ? FindSetupWithLight(mapName) : ReadCurrentSetup()));
    }

    /// <summary>Changes the loaded challenge's cameras or outlines in its file, and leaves the saved map as it is.</summary>
    public bool ChangeCurrentSetup(Action<ChallengeSetupSettings> change)
    {
        if (!_editorData.HasChallenge)
        {
            _logger.Error("Nothing was saved: no challenge is loaded");
            return false;
        }

        return Write(_editorData.GetCurrentLoadedMapName()!, _editorData.GetCurrentLoadedChallengeName()!, () =>
        {
            var setup = ReadCurrentSetup();
            change(setup);
            return setup;
        });
    }

    public Task<bool> ValidateExport(bool doesChallengeWithNameExist, bool isCreatingNewBlankChallenge, bool isOverwritingExistingChallenge, string folderName)
    {
        if (EditorInfrastructureProvider.Instance.RuntimeDataCache is null)
        {
            return Task.FromResult(Refuse(
                "Could not find RuntimeDataCache", "RuntimeDataCache could not be resolved, are you sure you're in a proper scene?", "I'll check", "cancel"));
        }

        if (!doesChallengeWithNameExist || isOverwritingExistingChallenge) return Task.FromResult(true);
        if (isCreatingNewBlankChallenge)
        {
            return Task.FromResult(Refuse(
                "Error Creating Challenge",
                "There is already challenge data with that name. You cannot create a new challenge with the same name as an existing, aborting...",
                "Ok",
                "cancel"));
        }

        return editorUtilities.DisplayDialog(
            "Wipe Existing Challenge?",
            $"There is already challenge data with that name. If you continue, all files in folder {folderName} with the same challenge name will be deleted and overridden.",
            "Delete the existing files",
            "Cancel");
    }

    /// <summary>
    /// The setup whose light a blank challenge gets: on a new map the default challenge, because the light in the scene belongs to
    /// another map. Null for the light in the scene.
    /// </summary>
    private ChallengeSetupSettings? FindSetupWithLight(string mapName) => mapName == _editorData.GetCurrentLoadedMapName()
        ? null
        : editorUtilities.LoadAssetAtPath<ChallengeSetupSettings>(ScenarioEditorConstants.DEFAULT_CHALLENGE_PATH);

    /// <summary>Throws if the file of the loaded challenge has an error, because writing it would replace the faulty value by null.</summary>
    private ChallengeSetupSettings ReadCurrentSetup()
    {
        var setup = editorUtilities.GetCurrentChallengeSetupSettings() ?? throw new InvalidDataException("The file of the loaded challenge cannot be read.");
        // The path is empty after the file was deleted.
        if (editorUtilities.GetAssetPath(setup) is { Length: > 0 } path && editorUtilities.FindProblem(path) is { } problem)
            throw new InvalidDataException($"Correct the challenge's file first. {problem}");
        return setup;
    }

    private bool Write(string mapName, string challengeName, Func<ChallengeSetupSettings> createSetup)
    {
        var path = ScenarioEditorPaths.Challenge(mapName, challengeName);
        try
        {
            var setup = createSetup();
            if (File.Exists(ScenarioEditorPaths.ToFullPath(path))) Replace(setup, path);
            else editorUtilities.CreateAsset(setup, path);
            addressablesController.SaveChallengeToAddressables(mapName, challengeName, editorUtilities.AssetPathToGuid(path));
            return true;
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Could not save {0}", path);
            return Refuse("Challenge Not Saved", exception.Message);
        }
    }

    /// <summary>The backup is removed only once the old or the new file is in place.</summary>
    private void Replace(ChallengeSetupSettings setup, string path)
    {
        // The leading dot hides it from the catalogue and the lists; the id avoids overwriting the backup from an earlier
        // failure.
        var hidden = path.Insert(path.LastIndexOf('/') + 1, ".");
        var id = $"{Guid.NewGuid():N}";
        var backup = $"{hidden}.{id}.backup";
        if (!editorUtilities.CopyAsset(path, backup)) throw new IOException("The old file cannot be backed up, so it was left as it is.");

        var backupFile = ScenarioEditorPaths.ToFullPath(backup);
        try
        {
            editorUtilities.CreateAsset(setup, path);
        }
        catch (Exception exception)
        {
            if (!HasSameContent(ScenarioEditorPaths.ToFullPath(path), backupFile) && !editorUtilities.CopyAsset(backup, path))
                throw new IOException($"{exception.Message} The old version is kept as {backupFile}.", exception);
            File.Delete(backupFile);
            throw;
        }

        // Failed and interrupted saves have left backups, too. Matching the id's length spares those of challenges with similar names.
        var backups = $"{Path.GetFileName(hidden)}.{new string('?', id.Length)}.backup*";
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(backupFile)!, backups)) File.Delete(file);
    }

    private static bool HasSameContent(string file, string other) =>
        File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(File.ReadAllBytes(other));

    private bool Refuse(string title, string message, string ok = "Ok", string cancel = "")
    {
        TaskRunner.Start(editorUtilities.DisplayDialog(title, message, ok, cancel));
        return false;
    }
}

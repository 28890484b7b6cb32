using Korvex.Vantor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.EditorBridge;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Knows whether the edited map differs from the one last loaded or saved, and asks before the window closes if it does.</summary>
public sealed class UnsavedChangesGuard(IScenarioEditorUtilities utilities) : IDisposable
{
    private string? _savedMap;
    private string? _savedFile;

    /// <summary>False until the map has loaded.</summary>
    public bool HasChanges => _savedMap is not null && SerializeMap() != _savedMap;

    /// <summary>True when someone else has changed the map in the file since it was last loaded or saved. Saving would overwrite their work.</summary>
    public bool HasFileChanged => _savedMap is not null && ReadFile() != _savedFile;

    /// <summary>Takes the live map as the saved state and starts guarding it.</summary>
    public void MarkSaved()
    {
        _savedMap = SerializeMap();
        _savedFile = ReadFile();
        App.CanClose = CanClose;
    }

    public void Dispose() => App.CanClose = null;

    private static string SerializeMap() =>
        ChallengeSetupPersistence.ToJson(EditorInfrastructureProvider.Instance.RuntimeDataCache!.GetModel<CoreDataModel>().MapData.PersistentModel);

    private string? ReadFile() => utilities.GetCurrentChallengeSetupSettings()?.MapContentJson;

    private bool CanClose()
    {
        if (!HasChanges) return true;
        TaskRunner.Start(AskAndQuit());
        return false;
    }

    private async Task AskAndQuit()
    {
        if (await utilities.DisplayDialog("Unsaved Changes", "This challenge has changes that are lost if you quit now.", "Quit without saving", "Cancel"))
            App.RequestQuit();
    }
}

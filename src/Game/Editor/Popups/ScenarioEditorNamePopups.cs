using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Persistence;
using Korvex.Vantor.ScenarioEditor.Utils;

namespace Korvex.Vantor.ScenarioEditor.UI.FilePanel;

/// <summary>A popup that asks for a name. It stays open until its action has succeeded, so a refused name can be corrected.</summary>
public abstract class ScenarioEditorNamePopup : Component
{
    [Authored] private TextField _inputField = null!;

    protected string TypedName => _inputField.Text;

    protected IScenarioEditorUtilities EditorUtilities { get; set; } = null!;

    /// <summary>Selects the name, so that the next key replaces it.</summary>
    public void FocusField() => _inputField.Focus();

    protected override void OnEnabled() => FocusField();

    protected void Inform(string title, string message) => TaskRunner.Start(EditorUtilities.DisplayDialog(title, message, "ok", "cancel"));
}

/// <summary>Asks for the name of a new map.</summary>
public sealed class ScenarioEditorMapCreationPopup : ScenarioEditorNamePopup
{
    private ScenarioEditorMapCreator _mapCreator = null!;

    public void Initialize(IScenarioEditorUtilities editorUtilities, ScenarioEditorMapCreator scenarioEditorMapCreator)
    {
        EditorUtilities = editorUtilities;
        _mapCreator = scenarioEditorMapCreator;
    }

    public void CreateMap()
    {
        if (TypedName.Length == 0) Inform("Please Input Text", "You need to input text for the map name");
        else TaskRunner.Start(_mapCreator.CreateMap(TypedName), isCreated => Owner.SetActive(!isCreated));
    }
}

/// <summary>Stores a challenge of the current map under the typed name, and then opens it.</summary>
public abstract class ScenarioEditorChallengeNamePopup : ScenarioEditorNamePopup
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorChallengeNamePopup>();

    private ScenarioEditorChallengeSaver _challengeSaver = null!;
    private ScenarioEditorChallengeLoader _challengeLoader = null!;

    public void Initialize(IScenarioEditorUtilities editorUtilities, ScenarioEditorChallengeSaver challengeSaver, ScenarioEditorChallengeLoader challengeLoader)
    {
        EditorUtilities = editorUtilities;
        _challengeSaver = challengeSaver;
        _challengeLoader = challengeLoader;
    }

    protected async Task Store(bool isBlank, string noMapError, string noNameMessage)
    {
        var map = DataReaders.Cache.Require<ScenarioEditorDataReader>().GetCurrentLoadedMapName();
        var name = TypedName;
        if (string.IsNullOrWhiteSpace(map))
        {
            _logger.Error(noMapError);
        }
        else if (string.IsNullOrWhiteSpace(name))
        {
            Inform("No Challenge Name Specified.", noNameMessage);
        }
        else if (await _challengeSaver.PersistChallenge(map, name, isBlank, isOverwritingExistingChallenge: false))
        {
            Owner.SetActive(false);
            _challengeLoader.LoadChallenge(map, name, null);
        }
    }
}

/// <summary>Asks for the name of a new, empty challenge.</summary>
public sealed class ScenarioEditorNewChallengePopup : ScenarioEditorChallengeNamePopup
{
    public void CreateNewChallenge() => TaskRunner.Start(Store(
        isBlank: true, "There was no currently loaded map when trying to create a new challenge!", "Please enter a valid challenge name to create a challenge."));
}

/// <summary>Asks for another name for the edited challenge.</summary>
public sealed class ScenarioEditorSaveChallengeAsPopup : ScenarioEditorChallengeNamePopup
{
    public void SaveChallengeAs() => TaskRunner.Start(Store(
        isBlank: false, "There was no currently loaded map when trying to save as!", "Please enter a valid challenge name to save the challenge."));
}

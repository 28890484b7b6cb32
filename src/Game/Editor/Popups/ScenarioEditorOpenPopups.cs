using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Persistence;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.UI.FilePanel;

/// <summary>A popup that opens a challenge. It refuses an unreadable one before anything is unloaded.</summary>
public abstract class ScenarioEditorOpenPopup : Component
{
    /// <summary>False after a dialog has shown the reason.</summary>
    protected static bool ConfirmReadable(string? map, string challenge)
    {
        if (ScenarioEditorChallengeLoader.FindProblem(map, challenge) is not { } problem) return true;
        TaskRunner.Start(ScenarioEditorUtilitiesProvider.GetUtilities().DisplayDialog("Challenge Not Opened", problem, "Ok", ""));
        return false;
    }
}

/// <summary>Offers the challenges of the current map. The list is read each time the popup opens.</summary>
public sealed class ScenarioEditorOpenChallengePopup : ScenarioEditorOpenPopup
{
    [Authored] private Dropdown _dropdown = null!;
    [Authored] private AnimatedButton _button = null!;

    private ScenarioEditorChallengeLoader _challengeLoader = null!;

    private static ScenarioEditorDataReader EditorData => DataReaders.Cache.Require<ScenarioEditorDataReader>();

    public void Initialize(ScenarioEditorChallengeLoader challengeLoader) => _challengeLoader = challengeLoader;

    public void LoadChallengeOptions() => _button.Owner.SetActive(_dropdown.OfferChallenges(EditorData.GetCurrentLoadedMapName()));

    public void LoadChallenge()
    {
        var map = EditorData.GetCurrentLoadedMapName();
        var challenge = _dropdown.ChosenName();
        if (!ConfirmReadable(map, challenge)) return;
        _challengeLoader.LoadChallenge(map, challenge, null);
        Owner.SetActive(false);
    }

    protected override void OnEnabled() => LoadChallengeOptions();
}

/// <summary>Offers every map and the challenges of the chosen one. The lists are read each time the popup opens.</summary>
public sealed class ScenarioEditorOpenMapPopup : ScenarioEditorOpenPopup
{
    [Authored] private Dropdown _selectMapDropdown = null!;
    [Authored] private Dropdown _selectChallengeDropdown = null!;
    [Authored] private SceneObject _openButton = null!;

    private ScenarioEditorMapLoader _mapLoader = null!;
    private ScenarioEditorChallengeLoader _challengeLoader = null!;

    public void Initialize(ScenarioEditorMapLoader mapLoader, ScenarioEditorChallengeLoader challengeLoader)
    {
        _mapLoader = mapLoader;
        _challengeLoader = challengeLoader;
    }

    public void LoadMapOptions() => _selectMapDropdown.Offer(
        ScenarioEditorContentUtils.GetMapNames(), DataReaders.Cache.Require<ScenarioEditorDataReader>().GetCurrentLoadedMapName(), "NO MAP AVAILABLE");

    /// <summary>Also bound to the map dropdown.</summary>
    public void LoadChallengeOptions() => _openButton.SetActive(_selectChallengeDropdown.OfferChallenges(_selectMapDropdown.ChosenName()));

    public void OpenClicked()
    {
        var map = _selectMapDropdown.ChosenName();
        var challenge = _selectChallengeDropdown.ChosenName();
        if (!ConfirmReadable(map, challenge)) return;
        _mapLoader.LoadMap(map);
        _challengeLoader.LoadChallenge(map, challenge, null);
        Owner.SetActive(false);
    }

    protected override void OnEnabled()
    {
        LoadMapOptions();
        LoadChallengeOptions();
    }
}

/// <summary>Fills the dropdowns of the open popups.</summary>
internal static class NameDropdowns
{
    /// <summary>Empty when there is nothing to choose.</summary>
    public static string ChosenName(this Dropdown dropdown) => dropdown.Interactable ? dropdown.Options[dropdown.Value] : "";

    /// <summary>Preselects the loaded challenge if it belongs to this map. Returns whether the map has any.</summary>
    public static bool OfferChallenges(this Dropdown dropdown, string? map)
    {
        var editor = DataReaders.Cache.Require<ScenarioEditorDataReader>();
        var loaded = map == editor.GetCurrentLoadedMapName() ? editor.GetCurrentLoadedChallengeName() : null;
        dropdown.Offer(ScenarioEditorContentUtils.GetChallengeNames(map), loaded, ScenarioEditorConstants.NO_CHALLENGE_AVAILABLE);
        return dropdown.Interactable;
    }

    public static void Offer(this Dropdown dropdown, List<string> names, string? preselected, string emptyText)
    {
        dropdown.ClearOptions();
        dropdown.AddOptions(names.Count > 0 ? names : [emptyText]);
        dropdown.Interactable = names.Count > 0;
        dropdown.SetValueWithoutNotify(Math.Max(0, names.IndexOf(preselected ?? "")));
    }
}

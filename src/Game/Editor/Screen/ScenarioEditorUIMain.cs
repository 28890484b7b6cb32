/*
 * Runs the editor's file, view and saving functions. OnCreated fetches the data reader, and
 * InitializeController, called again for each load of the area, builds the loaders and the saver,
 * hands them to the popups and subscribes to load notifications. IsReady turns true when both that
 * and FinishStart are done, and the actions for saving and for changing the view return early
 * until then. ShowState derives the state of the buttons, covers and names from the reader,
 * IsReady and the view toggle, so call it after changing one of these.
 */
using System.Collections;
using System.Globalization;
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Persistence;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.Controllers;
using Korvex.Vantor.ScenarioEditor.UI.FilePanel;
using Korvex.Vantor.ScenarioEditor.Utils;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>The editor's screen: connects the file popups to the loaders and the saver, and enables what the loaded files allow.</summary>
public sealed class ScenarioEditorUIMain : Component, IController
{
    [Authored] private ScenarioEditorDioramaViewController _dioramaViewController = null!;
    [Authored] private ScenarioEditorMapCreationPopup _newMapPopup = null!;
    [Authored] private ScenarioEditorOpenMapPopup _openMapPopup = null!;
    [Authored] private ScenarioEditorNewChallengePopup _newChallengePopup = null!;
    [Authored] private ScenarioEditorOpenChallengePopup _openChallengePopup = null!;
    [Authored] private ScenarioEditorSaveChallengeAsPopup _saveAsChallengePopup = null!;
    [Authored] private ScenarioEditorMapCreator _scenarioEditorMapCreator = null!;

    /// <summary>Covers the screen while the area loads.</summary>
    [Authored] private SceneObject _backgroundObject = null!;

    /// <summary>Covers the world until a map is loaded.</summary>
    [Authored] private SceneObject _noMapNotice = null!;

    [Authored] private Toggle _viewToggle = null!;
    [Authored] private ScenarioEditorBuildToolsPanelController _buildToolsPanelController = null!;
    [Authored] private ScenarioEditorBuildInventoryController _buildInventoryController = null!;
    [Authored] private Button[] _challengeFunctionButtons = [];
    [Authored] private Button[] _saveChallengeButtons = [];
    [Authored] private Button _saveBuildCameraButton = null!;
    [Authored] private Button _saveDioramaCameraButton = null!;
    [Authored] private SceneObject _scenarioDisplay = null!;
    [Authored] private Label _currentMapName = null!;
    [Authored] private Label _currentChallengeName = null!;
    [Authored] private Label _saveStatus = null!;

    [Inject] private ICameraService _cameraService = null!;

    private ScenarioEditorDataReader _editorData = null!;
    private ScenarioEditorChallengeLoader _challengeLoader = null!;
    private ScenarioEditorChallengeSaver _challengeSaver = null!;
    /// <summary>
    /// Exists only if a challenge was loaded at the last initialization. Unsubscribe disposes of it
    /// and sets it to null, and HasUnsavedChanges is then false.
    /// </summary>
    private UnsavedChangesGuard? _unsavedChangesGuard;
    /// <summary>
    /// Also marks the screen as initialized: the subscriptions fill it, Unsubscribe clears it and
    /// IsReady tests it.
    /// </summary>
    private Action? _unregisterNotifications;
    /// <summary>
    /// Dispose does not reset this, so after a reload IsReady depends only on InitializeController
    /// having run again.
    /// </summary>
    private bool _hasStarted;

    /// <summary>False while the area loads: a save would write a half-loaded map.</summary>
    public bool IsReady => _hasStarted && _unregisterNotifications is not null;

    /// <summary>Whether opening another challenge would lose edits.</summary>
    public bool HasUnsavedChanges => _unsavedChangesGuard is { HasChanges: true };

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Application;
        // Both subscriptions collect in the same field, so that a single call in Unsubscribe ends
        // them.
        bus.Subscribe<MapLoadedNotification>(OnMapLoaded, ref _unregisterNotifications);
        bus.Subscribe<ScenarioEditorChallengeLoadedNotification>(ShowState, ref _unregisterNotifications);

        var utilities = ScenarioEditorUtilitiesProvider.GetUtilities();
        var mapLoader = new ScenarioEditorMapLoader(utilities);
        var addressables = new ScenarioEditorAddressablesController(utilities);
        _challengeLoader = new ScenarioEditorChallengeLoader();
        _challengeSaver = new ScenarioEditorChallengeSaver(addressables, utilities);
        services.Initialize(_challengeLoader);
        services.Initialize(mapLoader);

        // The popups share one challenge loader, the one whose cache OnMapLoaded clears. Each
        // initialization hands them new objects in place of those from the previous load.
        _openMapPopup.Initialize(mapLoader, _challengeLoader);
        _scenarioEditorMapCreator.Initialize(_challengeLoader, mapLoader, _challengeSaver, addressables, utilities);
        _newMapPopup.Initialize(utilities, _scenarioEditorMapCreator);
        _newChallengePopup.Initialize(utilities, _challengeSaver, _challengeLoader);
        _saveAsChallengePopup.Initialize(utilities, _challengeSaver, _challengeLoader);
        _openChallengePopup.Initialize(_challengeLoader);
        // The field is assigned before the routine starts, because StartGuarding compares its
        // guard with the field after waiting.
        if (_editorData.HasChallenge) StartRoutine(StartGuarding(_unsavedChangesGuard = new UnsavedChangesGuard(utilities)));
        ShowState();
    }

    public void SetChallengeFunctionsInteractable(bool interactable)
    {
        foreach (var button in _challengeFunctionButtons) button.Interactable = interactable;
    }

    public void SetChallengeSavingInteractable(bool interactable)
    {
        foreach (var button in _saveChallengeButtons) button.Interactable = interactable;
    }

    public void SaveCurrentChallenge()
    {
        if (!IsReady) return;

        // The question appears only when the guard reports that the file was changed. Without a
        // guard, saving goes ahead at once.
        if (_unsavedChangesGuard is { HasFileChanged: true }) TaskRunner.Start(AskAndOverwrite());
        else Overwrite();
    }

    /// <summary>Bound to a button. The building view then starts as it is now.</summary>
    public void SaveBuildCamera() => SaveCamera(static cameras => cameras.SaveBuildCamera());

    /// <summary>Bound to a button that is enabled in the diorama view, where the maker poses the camera.</summary>
    public void SaveDioramaCamera() => SaveCamera(static cameras => cameras.SaveDioramaCamera());

    public void SetViewMode(bool dioramaView)
    {
        if (!IsReady) return;

        _cameraService.SetViewMode(dioramaView ? CameraViewMode.Diorama : CameraViewMode.Build, isChangeSmooth: false);
        _dioramaViewController.SetVisible(dioramaView);
        // The two camera buttons depend on the view, so they are updated here. ShowState reads the
        // view from the toggle, not from this method's parameter.
        ShowState();
    }

    public void Dispose()
    {
        // Comes first because it makes IsReady false. A call of SetViewMode caused by resetting
        // the toggle then returns early, and ShowState covers the screen.
        Unsubscribe();
        _viewToggle.IsOn = false;
        _saveStatus.Text = "";
        ShowState();
    }

    protected override void OnCreated() => _editorData = DataReaders.Cache.Require<ScenarioEditorDataReader>();

    /// <summary>
    /// The inventory may need several frames to initialize, so a routine checks it once a frame
    /// instead of blocking.
    /// </summary>
    protected override void OnStarted() => StartRoutine(FinishStart());

    protected override void OnDestroyed() => Unsubscribe();

    private IEnumerator FinishStart()
    {
        while (!_buildInventoryController.IsInitialized()) yield return null;

        _hasStarted = true;
        _buildInventoryController.Display(false);
        ShowState();
    }

    // Waits a frame, because other controllers rebuild the loaded roads while they are initialized.
    private IEnumerator StartGuarding(UnsavedChangesGuard guard)
    {
        yield return null;
        // Dispose or another initialization may have replaced the guard during the wait. Only the
        // current one may take the present content as its saved state.
        if (guard == _unsavedChangesGuard) guard.MarkSaved();
    }

    private void OnMapLoaded()
    {
        _challengeLoader.ClearCache();
        ShowState();
        // Looks through the challenges of the map just loaded for a name that contains the mark,
        // with an exact, case-sensitive comparison.
        var hasKeptChanges = ScenarioEditorContentUtils.GetChallengeNames(_editorData.GetCurrentLoadedMapName())
            .Exists(static name => name.Contains(ScenarioEditorPaths.UnsavedMark, StringComparison.Ordinal));
        if (!hasKeptChanges) return;

        const string Note = "The editor ended before all changes to this map were saved. They are in a challenge with \"unsaved\" in its name. " +
            "To take them over, rename its file to that of the original challenge, then open that challenge again; otherwise delete it.";
        TaskRunner.Start(ScenarioEditorUtilitiesProvider.GetUtilities().DisplayDialog("Unsaved Changes Kept", Note, "Ok", ""));
    }

    private void ShowState()
    {
        _backgroundObject.SetActive(!IsReady);
        _noMapNotice.SetActive(!_editorData.HasMap);
        _scenarioDisplay.SetActive(IsReady && _editorData.HasMap);
        _buildToolsPanelController.Owner.SetActive(IsReady && _editorData.HasChallenge);
        // Challenge functions need only a map, while saving needs a challenge. Neither state
        // considers IsReady, which the save methods check themselves.
        SetChallengeFunctionsInteractable(_editorData.HasMap);
        SetChallengeSavingInteractable(_editorData.HasChallenge);
        // At most one camera button is enabled. With a challenge loaded and the toggle off it is
        // the building camera's, with the toggle on the diorama's, and without a challenge
        // neither.
        _saveBuildCameraButton.Interactable = _editorData.HasChallenge && !_viewToggle.IsOn;
        _saveDioramaCameraButton.Interactable = _editorData.HasChallenge && _viewToggle.IsOn;
        _currentMapName.Text = _editorData.GetCurrentLoadedMapName() ?? "";
        _currentChallengeName.Text = _editorData.GetCurrentLoadedChallengeName() ?? "";
    }

    /// <summary>
    /// Only a confirmed dialog leads to Overwrite. Cancelling leaves the file, the guard and the
    /// status text as they were.
    /// </summary>
    private async Task AskAndOverwrite()
    {
        const string Question = "Someone has changed the roads, buildings or plants in this challenge's file since you opened it. " +
            "Saving replaces them with yours. To keep both, cancel and use Save as.";
        if (await ScenarioEditorUtilitiesProvider.GetUtilities().DisplayDialog("Changed On Disk", Question, "Replace", "Cancel")) Overwrite();
    }

    private void Overwrite()
    {
        var isSaved = _challengeSaver.PersistCurrentChallenge();
        ShowSaved(isSaved, "Saved");
        // Only a successful save resets the guard. After a failed one the edits still count as
        // unsaved, so the warning about losing them still appears.
        if (isSaved) _unsavedChangesGuard?.MarkSaved();
    }

    /// <summary>
    /// Changes the camera data in the current setup without saving the rest of the challenge. The
    /// guard is therefore not marked as saved, and edits to the map still count as unsaved.
    /// </summary>
    private void SaveCamera(Action<CameraController> save)
    {
        if (!IsReady) return;

        var cameras = Find.First<CameraController>()!;
        ShowSaved(_challengeSaver.ChangeCurrentSetup(setup =>
        {
            // Must come before the save, so that the camera controller works on the setup that is
            // being changed here.
            cameras.ChallengeSetupSettings = setup;
            save(cameras);
        }), "Camera saved");
    }

    /// <summary>
    /// A failure clears the text, so that the time of an earlier save does not look like the result
    /// of this one. A success reads, for example, "Saved 14:05:09".
    /// </summary>
    private void ShowSaved(bool isSaved, string what) =>
        _saveStatus.Text = isSaved ? string.Create(CultureInfo.InvariantCulture, $"{what} {Time.Provider.GetLocalNow():HH:mm:ss}") : "";

    /// <summary>
    /// Runs from both Dispose and OnDestroyed. The fields are null after the first call, so a
    /// second one does nothing.
    /// </summary>
    private void Unsubscribe()
    {
        _unsavedChangesGuard?.Dispose();
        _unsavedChangesGuard = null;
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }
}

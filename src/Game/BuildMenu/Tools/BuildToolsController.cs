/*
 * Keeps the tool buttons, the active tool in the service and the tutorial's events and flags in
 * step. The button methods go through ToggleActiveBuildTool, which informs the tutorial and then
 * the service. Cancel, a custom structure filter and the switch to the diorama view start a change
 * without a button click; the last two set the toggles from code. InitializeController collects
 * the unsubscriptions that Dispose runs.
 */
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.Structures.Controllers;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Tutorial;

namespace Korvex.Vantor.Core.BuildTools.Controllers;

/// <summary>Connects the tool buttons to the build tools service and reports their use to the tutorial.</summary>
[SkipWithout(typeof(BuildToolsDataReader))]
public sealed class BuildToolsController : ControllerComponent, IController
{
    [Authored] private AnimatedToggle[] _buildToolToggles = [];
    [Authored] private AnimatedToggle _structureToggle = null!;
    [Authored] private BuildInventoryController _shelf = null!;
    [Authored] private EditStructureOverlayController _structureCard = null!;

    /// <summary>
    /// Nullable because Dispose clears it; a toggle that fires afterwards then does nothing.
    /// </summary>
    [Inject] private IBuildToolsService? _buildToolsService;
    [Inject] private BuildToolsDataReader _buildToolsDataReader = null!;
    [Inject] private FilteringDataReader _filteringDataReader = null!;
    [Inject] private CameraDataReader _cameraDataReader = null!;
    [Inject] private ITutorialService _tutorialService = null!;

    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(_ => OnCameraViewModeChanged(), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<CustomFilterStatusChangedNotification>(_ => ShowFilteredStructures(), ref _unsubscribe);
        EventSystem.Current.Canceled += PutAway;
        // A plain event fills no unsubscribe delegate, so its removal is appended by hand to the
        // one the buses use.
        _unsubscribe += () => EventSystem.Current.Canceled -= PutAway;
    }

    public void ToggleRoadNetworkTool() => ToggleActiveBuildTool(BuildToolType.RoadNetwork);

    public void ToggleStructureTool() => ToggleActiveBuildTool(BuildToolType.Structures);

    public void ToggleBrushTool() => ToggleActiveBuildTool(BuildToolType.Brushes);

    public void ToggleBulldozeTool() => ToggleActiveBuildTool(BuildToolType.Bulldozing);

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        // Clearing the delegate lets Dispose run twice, as when OnDestroyed follows an explicit
        // call.
        _unsubscribe = null;
        _buildToolsService = null;
    }

    protected override void OnDestroyed() => Dispose();

    /// <summary>The chosen tile first, and then the tool with its shelf. The card of a structure closes by itself.</summary>
    private void PutAway()
    {
        var tool = Array.Find(_buildToolToggles, static toggle => toggle.IsOn);
        // Cancel does nothing here while no tool is on, while the structure card is open, or while
        // the event system reports the tool's button as unreachable.
        if (tool is null || _structureCard.IsOpen || !EventSystem.Current.IsReachable(tool.Owner)) return;
        // One step per press: if the shelf put a choice back, the tool stays on, and only a press
        // that finds no choice submits the toggle.
        if (!_shelf.PutBackChoice()) tool.OnSubmit();
    }

    private void ToggleActiveBuildTool(BuildToolType requested)
    {
        if (_buildToolsService is null) return;

        // Requesting the active tool again switches it off: Brushes while Brushes is active
        // becomes None.
        var tool = _buildToolsDataReader.ActiveTool == requested ? BuildToolType.None : requested;
        // The tutorial hears of the change first, while the data reader still reports the old
        // tool.
        InformTutorial(tool);
        _buildToolsService.SetActiveBuildTool(tool);
    }

    private void InformTutorial(BuildToolType tool)
    {
        _tutorialService.FireTutorialEvent(TutorialEvent.BuildToolWillBeChanged);
        _tutorialService.FireTutorialEvent(TutorialEvent.BuildToolChanged);

        if (tool == BuildToolType.Structures) _tutorialService.AddFlag(TutorialBoolFlags.StructureBuildToolActive);
        else _tutorialService.RemoveFlag(TutorialBoolFlags.StructureBuildToolActive);

        // Putting a tool away maps to None, so it sends the two general events but no selection
        // event.
        var selected = tool switch
        {
            BuildToolType.RoadNetwork => TutorialEvent.RoadBuildToolSelected,
            BuildToolType.Structures => TutorialEvent.StructureBuildToolSelected,
            BuildToolType.Brushes => TutorialEvent.BrushToolSelected,
            BuildToolType.Bulldozing => TutorialEvent.BulldozeToolSelected,
            _ => TutorialEvent.None,
        };
        if (selected != TutorialEvent.None) _tutorialService.FireTutorialEvent(selected);
    }

    /// <summary>A click on a requirement filters the shelf, which shows nothing while it is closed.</summary>
    private void ShowFilteredStructures()
    {
        // ToggleStructureTool would switch an active structure tool off, so that case has to leave
        // here.
        if (_buildToolsDataReader.ActiveTool == BuildToolType.Structures || !_filteringDataReader.IsCustomStructureFilterActive()) return;

        _structureToggle.IsOn = true;
        _structureToggle.UpdateState();
        ToggleStructureTool();
    }

    private void OnCameraViewModeChanged()
    {
        if (_cameraDataReader.GetCameraViewMode() != CameraViewMode.Diorama) return;

        // The view's own button has done this before; the console's command has not.
        _buildToolsService?.SetActiveBuildTool(BuildToolType.None);
        // The service does not touch the buttons, so a toggle left on would show a tool that is no
        // longer active.
        foreach (var toggle in _buildToolToggles)
        {
            if (!toggle.IsOn) continue;

            toggle.IsOn = false;
            toggle.UpdateState();
        }
    }
}

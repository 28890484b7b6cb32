/*
 * Shows the entries of the active build tool and keeps title, name filter and empty notice in step
 * with them. InitializeController must run first, because it creates one list manager per tool and
 * subscribes to the filter notifications. Those notifications lead to UpdateBuildInventoryPanel,
 * which looks up the active tool's manager and lets it fill the shared list display. Text typed
 * into the field goes to the filtering service, whose update notification refreshes the panel
 * again. Dispose releases the managers and the subscriptions.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.ScenarioEditor.Filtering;
using Korvex.Vantor.ScenarioEditor.Persistence;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListManagers;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.Controllers;

/// <summary>The panel that lists what the active tool places, with a title and the tool's name filter.</summary>
public sealed class ScenarioEditorBuildInventoryController : Component, IController
{
    /// <summary>
    /// BuildToolType.None has no entry, so Find throws for it.
    /// </summary>
    private readonly Dictionary<BuildToolType, (string Title, IScenarioEditorListManager Manager)> _tools = [];

    [Authored] private Animator _animator = null!;
    [Authored] private OptimizedBuildInventoryGridDisplay _optimizedBuildInventoryListDisplay = null!;
    [Authored] private ConfirmationPanelController _confirmationPanelContainer = null!;
    [Authored] private Label _toolTypeTitle = null!;
    [Authored] private TextField _texFilterInputField = null!;

    /// <summary>Shown when the filters leave nothing.</summary>
    [Authored] private SceneObject _noMatchNotice = null!;

    [Inject] private IBuildToolsService _buildToolsService = null!;
    [Inject] private BuildToolsDataReader _buildToolsDataReader = null!;
    [Inject] private IRoadService _roadService = null!;
    [Inject] private IStructureService _structureService = null!;
    [Inject] private IStructureBrushService _structureBrushService = null!;
    [Inject] private INatureBrushService _natureBrushService = null!;
    [Inject] private IBulldozingService _bulldozingService = null!;
    [Inject] private IFilteringService _sharedFilteringService = null!;

    private ScenarioEditorFilteringService _filteringService = null!;
    private ScenarioEditorFilteringDataReader _filteringDataReader = null!;
    /// <summary>
    /// Passed by reference to every Subscribe call, so that one invocation in Dispose ends all the
    /// subscriptions.
    /// </summary>
    private Action? _unregisterNotifications;
    /// <summary>
    /// Null until SetPanelSize is first called; until then Display fires no trigger.
    /// </summary>
    private string? _currentPanelSize;

    public void InitializeController(ServiceLocator services)
    {
        GlobalServices.Bind<IConfirmationPanelContainer>(_confirmationPanelContainer);
        // The cast gives access to the editor's own filter methods. It throws if another
        // implementation of the service is bound.
        _filteringService = (ScenarioEditorFilteringService)_sharedFilteringService;
        _filteringDataReader = ScenarioEditorFilteringDataReader.FromCache();

        _tools[BuildToolType.RoadNetwork] = ("Roads", new OptimizedScenarioEditorRoadInventoryListManager(_roadService));
        _tools[BuildToolType.Structures] = ("Structures", new OptimizedScenarioEditorStructureInventoryListManager(_structureService));
        _tools[BuildToolType.Brushes] = ("Brushes", new OptimizedScenarioEditorBrushInventoryListManager(_structureBrushService, _natureBrushService));
        _tools[BuildToolType.Bulldozing] = ("Bulldozer", new OptimizedScenarioEditorBulldozingInventoryListManager(_bulldozingService));
        _tools[BuildToolType.SinglePropPlacement] = ("Single Props", new OptimizedScenarioEditorSinglePropInventoryListManager(_natureBrushService));

        var bus = NotificationBuses.Application;
        bus.Subscribe<ScenarioEditorChallengeLoadedNotification>(OnChallengeLoaded, ref _unregisterNotifications);
        bus.Subscribe<ActiveFiltersResetNotification>(UpdateBuildInventoryPanel, ref _unregisterNotifications);
        bus.Subscribe<TextFiltersResetNotification>(UpdateBuildInventoryPanel, ref _unregisterNotifications);
        bus.Subscribe<FilteredItemsUpdatedNotification>(OnFilterItemsUpdate, ref _unregisterNotifications);
    }

    /// <summary>True once the list view has set itself up, which needs the panel to be active for a frame.</summary>
    public bool IsInitialized() => _optimizedBuildInventoryListDisplay.IsInitialized;

    public void Display(bool visible)
    {
        Owner.SetActive(visible);
        // The owner is activated first, so the trigger reaches an animator that is already active.
        if (visible && _currentPanelSize is not null) SetPanelSize(_currentPanelSize);
    }

    /// <summary>Fires an animator trigger, now and whenever the panel is shown again.</summary>
    public void SetPanelSize(string sizeTrigger)
    {
        _currentPanelSize = sizeTrigger;
        _animator.SetTrigger(sizeTrigger);
    }

    public void UpdateBuildInventoryPanel()
    {
        var tool = _buildToolsDataReader.ActiveTool;
        UpdateTopPanel(tool);
        // With no tool active, only the text field has been disconnected. Title, entries and
        // notice stay as they were.
        if (tool == BuildToolType.None) return;

        var (title, manager) = Find(tool);
        var list = _optimizedBuildInventoryListDisplay;
        _toolTypeTitle.Text = title;
        // Populating first disarms the tool, so each refresh, even one caused by typing a filter,
        // leaves it unarmed until an entry is chosen again.
        manager.HandlePopulate(list);
        list.ScrollTo(0, 0, 0);
        // The count is valid only after the manager has filled the list.
        _noMatchNotice.SetActive(list.RawData.Count == 0);
    }

    /// <summary>Connects the text field to the tool's own name filter.</summary>
    public void UpdateTopPanel(BuildToolType tool)
    {
        // Must come before the text is set. Otherwise, on a switch from roads filtered by "dirt"
        // to brushes without a filter, clearing the field would call the old listener and erase
        // the road filter as well.
        _texFilterInputField.OnValueChanged.RemoveAllListeners();
        if (tool == BuildToolType.None) return;

        // Setting the same text would move the caret while the maker types.
        var filter = _filteringDataReader.GetNameFilter(tool);
        if (_texFilterInputField.Text != filter) _texFilterInputField.Text = filter;
        // The listener captures the tool it was made for, so typing changes that tool's filter
        // until the next call replaces the listener.
        _texFilterInputField.OnValueChanged.AddListener(text => _filteringService.SetNameFilter(tool, text));
    }

    public void ResetToolSelection(BuildToolType tool)
    {
        Find(tool).Manager.ResetSavedSelection();
        // Only the visible list needs a refill. Another tool's list picks up the reset selection
        // when it is next populated.
        if (tool == _buildToolsDataReader.ActiveTool) UpdateBuildInventoryPanel();
    }

    public void Dispose()
    {
        foreach (var (_, manager) in _tools.Values) manager.Dispose();
        _tools.Clear();
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }

    private (string Title, IScenarioEditorListManager Manager) Find(BuildToolType tool) =>
        _tools.TryGetValue(tool, out var found) ? found : throw new ArgumentOutOfRangeException(nameof(tool), tool, null);

    private void OnChallengeLoaded()
    {
        // The tool is put away first, so a panel refresh raised by the two resets stops at the
        // check for None and does not fill a list.
        _buildToolsService.SetActiveBuildTool(BuildToolType.None);
        _filteringService.ResetFilters();
        _filteringService.ResetTextFilters();
    }

    private void OnFilterItemsUpdate(FilteredItemsUpdatedNotification update)
    {
        // Results for other tools are skipped here; their managers read the filter result when
        // they are populated.
        if (update.Type == _buildToolsDataReader.ActiveTool) UpdateBuildInventoryPanel();
    }
}

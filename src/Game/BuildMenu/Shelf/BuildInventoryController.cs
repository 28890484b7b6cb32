using Korvex.Engine.Animation;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.ListManagers;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.BuildInventory.Controllers;

/// <summary>Fills the build menu with the list of the active build tool and switches it between the one-row list and the grid.</summary>
[SkipWithout(typeof(BuildToolsDataReader))]
public sealed class BuildInventoryController : Component, IController
{
    [Authored] private Animator _animator = null!;
    [Authored] private AnimatedToggle _expandedInventoryToggle = null!;
    [Authored] private OptimizedBuildInventoryListDisplay _collapsedContentDisplay = null!;
    [Authored] private OptimizedBuildInventoryGridDisplay _extendedContentDisplay = null!;
    [Authored] private OptimizedStructureInventoryListItem _structureInventoryListItemTemplate = null!;
    [Authored] private OptimizedBrushInventoryListItem _brushInventoryListItemTemplate = null!;
    [Authored] private OptimizedRoadInventoryListItem _roadInventoryListItemTemplate = null!;

    [Inject] private BuildToolsDataReader? _buildToolsDataReader;
    [Inject] private IBulldozingService? _bulldozingService;
    [Inject] private IRoadService _roadService = null!;
    [Inject] private IStructureService _structureService = null!;
    [Inject] private IInventoryService _inventoryService = null!;
    [Inject] private IStructureBrushService _structureBrushService = null!;
    [Inject] private INatureBrushService _natureBrushService = null!;
    [Inject] private IRoutineRunner _routineRunner = null!;

    private readonly Dictionary<BuildToolType, IOptimizedResourceListManager> _listManagers = [];
    private Action? _unsubscribeAction;
    private IOptimizedResourceListManager? _currentListManager;

    /// <summary>Raised after the entries were replaced.</summary>
    public event Action? Populated;

    /// <summary>Raised when the player clicks a structure in stock, or picks it up in the grid. Only a drag places it.</summary>
    public event Action? DragExpected;

    public OptimizedStructureInventoryListItem StructureInventoryListItemTemplate => _structureInventoryListItemTemplate;

    public OptimizedBrushInventoryListItem BrushInventoryListItemTemplate => _brushInventoryListItemTemplate;

    public OptimizedRoadInventoryListItem RoadInventoryListItemTemplate => _roadInventoryListItemTemplate;

    public bool IsInventoryExpanded { get; private set; }

    public IOptimizedBuildInventoryListDisplay CurrentListDisplay => IsInventoryExpanded ? _extendedContentDisplay : _collapsedContentDisplay;

    public void InitializeController(ServiceLocator services)
    {
        _listManagers[BuildToolType.RoadNetwork] = new OptimizedRoadInventoryListManager(this, _roadService);
        _listManagers[BuildToolType.Structures] = new OptimizedStructureInventoryListManager(this, _routineRunner, _structureService, _inventoryService);
        _listManagers[BuildToolType.Brushes] = new OptimizedBrushInventoryListManager(this, _structureBrushService, _natureBrushService);
        _listManagers[BuildToolType.Bulldozing] = new OptimizedBulldozingInventoryListManager(_bulldozingService!);

        var bus = NotificationBuses.Application;
        bus.Subscribe<ActiveFiltersResetNotification>(OnFilterChanged, ref _unsubscribeAction);
        bus.Subscribe<FilteredStructuresUpdated>(OnFilterChanged, ref _unsubscribeAction);
    }

    /// <summary>Bound to the bar's "shown" event, which is how the menu follows a change of the tool.</summary>
    public void OnInventoryBarShown() => HandlePopulate();

    /// <summary>Bound to the expand toggle; the list managers call it to collapse the grid after a choice.</summary>
    public void OnToggleInventoryExtension(bool expanded)
    {
        if (expanded == IsInventoryExpanded) return;
        var source = CurrentListDisplay;
        IsInventoryExpanded = expanded;
        _animator.ResetTrigger(expanded ? AnimatorHashUtils.Collapse : AnimatorHashUtils.Expand);
        _animator.SetTrigger(expanded ? AnimatorHashUtils.Expand : AnimatorHashUtils.Collapse);
        _expandedInventoryToggle.SetIsOnWithoutNotify(expanded);
        _expandedInventoryToggle.UpdateState();
        _currentListManager?.TransferItems(source, CurrentListDisplay);

        // The hidden display would keep its views bound, animated and drawn.
        source.ClearList();
    }

    /// <inheritdoc cref="IOptimizedResourceListManager.PutBackChoice"/>
    public bool PutBackChoice() => _currentListManager?.PutBackChoice() == true;

    public void ExpectDrag() => DragExpected?.Invoke();

    /// <summary>Bound to the button that confirms clearing the whole design.</summary>
    public void OnResetEverythingSelected() => _bulldozingService?.BulldozeEverything();

    public void Dispose()
    {
        foreach (var manager in _listManagers.Values) manager.Dispose();
        _listManagers.Clear();
        _currentListManager = null;
        _buildToolsDataReader = null;
        _bulldozingService = null;
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
    }

    protected override void OnDestroyed() => Dispose();

    // Refilling another tool's list would switch its tiles off while the service keeps the choice.
    private void OnFilterChanged()
    {
        if (_currentListManager is OptimizedStructureInventoryListManager) HandlePopulate();
    }

    private void HandlePopulate()
    {
        if (_buildToolsDataReader is not { ActiveTool: var tool }) return;
        if (tool != BuildToolType.None)
        {
            _currentListManager = _listManagers.GetValueOrDefault(tool) ??
                throw new ArgumentOutOfRangeException(nameof(BuildToolsDataReader.ActiveTool), tool, "The build menu has no list for this tool.");
        }

        if (_currentListManager is null) return;
        _currentListManager.HandlePopulate(CurrentListDisplay);
        CurrentListDisplay.ScrollTo(0, 0, 0);
        Populated?.Invoke();
    }
}

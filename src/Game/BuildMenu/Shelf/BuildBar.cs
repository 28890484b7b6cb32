using System.Globalization;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.BuildInventory.Controllers;

/// <summary>
/// The frame around the build menu's lists. It slides in while a tool is active, shows the buttons and the hint that belong to
/// the tool, and is only as wide as a short list needs.
/// </summary>
[SkipWithout(typeof(BuildToolsDataReader))]
public sealed class BuildBar : Component, IController
{
    /// <summary>A player who has seen a tool's hint this often knows it.</summary>
    private const int MaxHints = 3;

    /// <summary>Raises the hint above the badges of the active filters.</summary>
    private const float HintLift = 72;

    private static readonly int _shown = AnimatorHashUtils.StringToHash("Shown");
    private static readonly int _structures = AnimatorHashUtils.StringToHash("Structures");
    private static readonly int _filterOpen = AnimatorHashUtils.StringToHash("FilterOpen");

    [Authored] private BuildInventoryController _controller = null!;
    [Authored] private Animator _animator = null!;

    /// <summary>The space that the bar may take.</summary>
    [Authored] private RectTransform _track = null!;

    [Authored] private RectTransform _bar = null!;
    [Authored] private RectTransform _list = null!;
    [Authored] private float _listMargin = 16;

    /// <summary>A list that scrolls ends close to the card's edge, so that a cut tile shows that there is more.</summary>
    [Authored] private float _overflowMargin = 4;

    /// <summary>Where the list starts when there are buttons beside it.</summary>
    [Authored] private float _listStartAfterButtons = 150;

    [Authored] private AnimatedToggle _filterToggle = null!;
    [Authored] private AnimatedToggle _resetToggle = null!;
    [Authored] private SceneObject _resetQuestion = null!;
    [Authored] private SceneObject _expandToggle = null!;
    [Authored] private List<SceneObject> _noMatchNotices = [];
    [Authored] private SceneObject _gridHint = null!;
    [Authored] private Animator _hintAnimator = null!;
    [Authored] private LocaHandler _hintText = null!;
    [Authored] private Dictionary<BuildToolType, string> _hints = [];

    /// <summary>Raised when the bar starts to show a tool.</summary>
    [Authored] private AuthoredEvent _onShown = new();

    [Inject] private BuildToolsDataReader? _buildToolsDataReader;
    [Inject] private FilteringDataReader _filteringDataReader = null!;

    private Action? _unsubscribe;

    /// <summary>Stays set while the bar slides out.</summary>
    private BuildToolType _shownTool;

    private float _arrangedWidth;

    /// <summary>Without a filter. Until they have been listed once, a filtered shelf fills the track.</summary>
    private int _structureCount = int.MaxValue;

    private bool IsFiltered => _shownTool == BuildToolType.Structures && _filteringDataReader.GetCurrentFilterCount() > 0;

    /// <summary>The practice has no hints here, and must not use them up.</summary>
    private bool HasHints => _hintAnimator.Owner.IsActiveInHierarchy;

    public void InitializeController(ServiceLocator services)
    {
        _controller.Populated += OnPopulated;
        _unsubscribe += () => _controller.Populated -= OnPopulated;
        _controller.DragExpected += ShowDragHint;
        _unsubscribe += () => _controller.DragExpected -= ShowDragHint;

        var bus = NotificationBuses.Core;
        bus.Subscribe<ActiveBuildToolChangedNotification>(OnToolChanged, ref _unsubscribe);
        bus.Subscribe<PotentialStructurePlacementMessage>(ShowHint, ref _unsubscribe);
        bus.Subscribe<StructurePlacementBeganNotification>(_ => OnPlacementBegan(), ref _unsubscribe);
        bus.Subscribe<HighlightedStructureSelectedNotification>(HideHint, ref _unsubscribe);    // its card may open over the hint
        bus.Subscribe<OutsideAreaTouchedNotification>(HideHint, ref _unsubscribe);
    }

    /// <summary>Bound to the filter toggle.</summary>
    public void OnFilterMenuToggled(bool isOpen)
    {
        _animator.SetBool(_filterOpen, isOpen);
        HideHint();
    }

    /// <summary>Bound to the toggle that asks whether to clear everything. The question covers only a part of the hint.</summary>
    public void OnResetQuestionToggled(bool isOpen)
    {
        _resetQuestion.SetActive(isOpen);
        HideHint();
    }

    /// <summary>Bound to both answers to the question whether to clear everything.</summary>
    public void CloseResetQuestion() => _resetToggle.IsOn = false;

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _buildToolsDataReader = null;
    }

    protected override void OnDestroyed() => Dispose();

    protected override void OnUpdate()
    {
        if (_arrangedWidth != _track.Size.X) Arrange();
        if (_resetToggle.IsOn && PlayerInput.WentDown(MouseButton.Left) && !IsPointerOverResetControls()) CloseResetQuestion();
    }

    private bool IsPointerOverResetControls() =>
        EventSystem.Current.TargetAt(PlayerInput.Pointer) is { } target && (target.IsWithin(_resetQuestion) || target.IsWithin(_resetToggle.Owner));

    private void OnToolChanged()
    {
        if (_buildToolsDataReader is not { ActiveTool: var tool }) return;
        _filterToggle.IsOn = false;
        _resetToggle.IsOn = false;
        _controller.OnToggleInventoryExtension(false);
        _animator.SetBool(_shown, tool != BuildToolType.None);
        if (tool == BuildToolType.None) return;

        _shownTool = tool;
        _animator.SetBool(_structures, tool == BuildToolType.Structures);
        _filterToggle.Owner.SetActive(tool == BuildToolType.Structures);
        _resetToggle.Owner.SetActive(tool == BuildToolType.Bulldozing);
        _onShown.Invoke();
        ShowHint();
    }

    private void OnPopulated()
    {
        foreach (var notice in _noMatchNotices) notice.SetActive(IsFiltered && _controller.CurrentListDisplay.RawData.Count == 0);
        _gridHint.SetActive(_shownTool == BuildToolType.Structures && !IsFiltered);
        HideHint();
        Arrange();
    }

    /// <summary>Nothing of the menu may cover the land while a structure is being placed.</summary>
    private void OnPlacementBegan()
    {
        _filterToggle.IsOn = false;
        HideHint();
    }

    private void ShowHint()
    {
        if (IsFiltered || !HasHints || !_hints.TryGetValue(_shownTool, out var locaId)) return;
        var key = $"SeenHints_{_shownTool}";
        var seen = int.TryParse(Machine.Preferences.Get(key), CultureInfo.InvariantCulture, out var count) ? count : 0;
        if (seen >= MaxHints) return;

        Machine.Preferences.Set(key, (seen + 1).ToString(CultureInfo.InvariantCulture));
        ShowHint(locaId);
    }

    /// <summary>Answers a click, so it comes however often the player has seen it.</summary>
    private void ShowDragHint()
    {
        if (HasHints) ShowHint("BuildMenu_Hint_Drag");
    }

    private void ShowHint(string locaId)
    {
        ((RectTransform)_hintAnimator.Transform).AnchoredPosition = new Vector2(0, IsFiltered ? HintLift : 0);
        _hintText.LocaIdent = locaId;
        _hintText.ReloadLoca();
        _hintAnimator.TriggerShown(true);
    }

    private void HideHint() => _hintAnimator.TriggerShown(false);

    private void Arrange()
    {
        _arrangedWidth = _track.Size.X;
        var tileWidth = ((RectTransform)_controller.RoadInventoryListItemTemplate.Transform).SizeDelta.X;

        // The structure list keeps the width of all structures, so that the bar does not jump with every filter.
        var count = IsFiltered ? _structureCount : _controller.CurrentListDisplay.RawData.Count;
        if (_shownTool == BuildToolType.Structures) _structureCount = count;
        var tilesWidth = count * tileWidth;
        var hasButtons = _filterToggle.Owner.IsActive || _resetToggle.Owner.IsActive;
        var start = hasButtons ? _listStartAfterButtons : _listMargin;
        var isFullWidth = _controller.IsInventoryExpanded || start + tilesWidth + _listMargin > _arrangedWidth;
        if (isFullWidth) start = _listStartAfterButtons;
        _expandToggle.SetActive(isFullWidth);
        _bar.SetWidth(isFullWidth ? _arrangedWidth : start + tilesWidth + _listMargin);
        _list.AnchoredPosition = _list.AnchoredPosition with { X = start };
        _list.SizeDelta = _list.SizeDelta with { X = -start - (isFullWidth ? _overflowMargin : _listMargin) };
    }
}

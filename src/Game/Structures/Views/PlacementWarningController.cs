/*
 * Notifications about refused, replaced and finished placements are turned into one localized text
 * that disappears after a set time. OnRefused maps the validation result to a text, while OnPlaced
 * compares the number of structures not owned with the configured limit. Both end in Show, which
 * sets the text, the hide time and the visibility. A replacement has to be reported before its
 * placement, because OnPlaced picks the message from the remembered _replaced.
 */
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Controllers;

/// <summary>
/// Shows why a dropped structure, a road or a brush built nothing, and warns before and after a structure that is not owned gives way to
/// the next one.
/// </summary>
public sealed class PlacementWarningController : ControllerComponent, IController
{
    [Authored] private Label _text = null!;
    [Authored] private float _secondsShown = 5f;

    [Inject] private IStructuresDataReader _structures = null!;
    [Inject] private AreaBoundsAdapter _bounds = null!;
    [Inject] private IConfigDataReader _configs = null!;
    [Inject] private LocaDataReader _texts = null!;

    private Action? _unsubscribe;
    /// <summary>
    /// The moment at which OnUpdate hides the message. Each Show sets it anew, so a second message
    /// gets its full time.
    /// </summary>
    private float _hideTime;

    /// <summary>What the structure that is just being placed has replaced.</summary>
    private StructureResource? _replaced;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        bus.Subscribe<StructurePlacementRefusedNotification>(OnRefused, ref _unsubscribe);
        bus.Subscribe<OutsideAreaTouchedNotification>(() => Show("PlacementWarning_OutOfBounds"), ref _unsubscribe);
        // Only remembered here; OnPlaced shows the message once the new structure is in place.
        bus.Subscribe<NotOwnedStructureReplacedNotification>(replaced => _replaced = replaced.Structure.Get(), ref _unsubscribe);
        bus.Subscribe<StructurePlacedNotification>(OnPlaced, ref _unsubscribe);
        bus.Subscribe<StructurePlacementBeganNotification>(_ => Hide(), ref _unsubscribe);
        bus.Subscribe<HighlightedStructureSelectedNotification>(Hide, ref _unsubscribe);
        bus.Subscribe<ActiveBuildToolChangedNotification>(Hide, ref _unsubscribe);
        Hide();
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        // Clearing the delegate makes a second call harmless, which matters because OnDestroyed
        // calls Dispose too.
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();

    protected override void OnUpdate()
    {
        if (Time.Seconds >= _hideTime) Hide();
    }

    private void OnRefused(StructurePlacementRefusedNotification notification)
    {
        // The guarded case must come first, or the general out-of-bounds case would take its
        // results. It applies when the location before snapping was inside the buildable area
        // although the placement failed its bounds. Results without a text give null and leave the
        // display as it is.
        var locaId = notification.Reason switch
        {
            ValidationResult.StructureFailOutOfBounds when IsOnOwnLand(_structures.BeforeSnappingLocation) => "PlacementWarning_OverFlags",
            ValidationResult.StructureFailOutOfBounds => "PlacementWarning_OutOfBounds",
            ValidationResult.StructureFailCollidesWithStructure => "PlacementWarning_Structure",
            ValidationResult.StructureFailCollidesWithRoad => "PlacementWarning_Road",
            ValidationResult.StructureFailOther => "PlacementWarning_Slope",
            ValidationResult.Success => "PlacementWarning_NotOwnedRefused", // the place is free, so the limit has refused it
            _ => null,
        };
        if (locaId is not null) Show(locaId);
    }

    private bool IsOnOwnLand(Vector3 position) => _bounds.IsInBounds2D(position, AreaBoundsType.BuildableArea);

    private void OnPlaced(StructurePlacedNotification notification)
    {
        // Moving a structure adds none, and a placement without a dragged record did not come from
        // the player's hand, so neither warns.
        if (notification.BeingPlacedStructureId is null || notification.WasMovingStructure) return;

        var notOwned = _structures.GetNotOwnedStructures();
        // The new structure may be owned, in which case the limit does not concern it.
        if (!notOwned.Contains(notification.StructureId)) return;

        var limit = _configs.GetGlobalConfig<StructuresGlobalConfig>().NotOwnedStructuresMaxPlacementCount;
        // A replacement is checked first because the count can equal the limit then as well, and
        // the limit text would hide which structure gave way. With a limit of 5 and no
        // replacement, the fourth structure shows the early warning with 4, the fifth shows the
        // limit, and the first three show nothing.
        if (_replaced is { } replaced) Show("PlacementWarning_NotOwnedReplaced", ("name", replaced.GetLocalizedStructureName()), ("count", limit));
        else if (notOwned.Count == limit) Show("PlacementWarning_NotOwnedLimit", ("count", limit));
        else if (notOwned.Count == limit - 1) Show("PlacementWarning_NotOwnedSoon", ("count", notOwned.Count));
        // Forgotten now, so that the next placement does not report the same replacement again.
        _replaced = null;
    }

    private void Show(string locaId, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var values = new Dictionary<string, object>();
        // A parameter name given twice keeps its last value.
        foreach (var (name, value) in parameters) values[name] = value;
        _text.Text = _texts.Tr(locaId, values);
        _hideTime = Time.Seconds + _secondsShown;
        Owner.SetActive(true);
    }

    private void Hide() => Owner.SetActive(false);
}

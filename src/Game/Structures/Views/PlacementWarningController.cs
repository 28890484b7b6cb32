using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.Structures.Controllers;

/// <summary>
/// Shows why a dropped structure was not built, and warns when the next structure that is not owned will replace an older one.
/// </summary>
public sealed class PlacementWarningController : ControllerComponent, IController
{
    [Authored] private Label _text = null!;
    [Authored] private float _secondsShown = 5f;

    private Action? _unsubscribe;
    private float _hideTime;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        bus.Subscribe<StructurePlacementRefusedNotification>(OnRefused, ref _unsubscribe);
        bus.Subscribe<StructurePlacedNotification>(OnPlaced, ref _unsubscribe);
        bus.Subscribe<StructurePlacementBeganNotification>(_ => Hide(), ref _unsubscribe);
        bus.Subscribe<HighlightedStructureSelectedNotification>(Hide, ref _unsubscribe);
        bus.Subscribe<ActiveBuildToolChangedNotification>(Hide, ref _unsubscribe);
        Hide();
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();

    protected override void OnUpdate()
    {
        if (Time.Seconds >= _hideTime) Hide();
    }

    private void OnRefused(StructurePlacementRefusedNotification notification)
    {
        var locaId = notification.Reason switch
        {
            ValidationResult.StructureFailOutOfBounds => "PlacementWarning_OutOfBounds",
            ValidationResult.StructureFailCollidesWithStructure => "PlacementWarning_Structure",
            ValidationResult.StructureFailCollidesWithRoad => "PlacementWarning_Road",
            ValidationResult.StructureFailOther => "PlacementWarning_Slope",
            _ => null,
        };
        if (locaId is not null) Show(DataReaders.Cache.Require<LocaDataReader>().Tr(locaId));
    }

    private void OnPlaced(StructurePlacedNotification notification)
    {
        if (notification.BeingPlacedStructureId is null || notification.WasMovingStructure) return;

        var readers = DataReaders.Cache;
        var notOwned = readers.Require<IStructuresDataReader>().GetNotOwnedStructures();
        var limit = readers.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>().NotOwnedStructuresMaxPlacementCount;
        if (notOwned.Count < limit || !notOwned.Contains(notification.StructureId)) return;

        Show(readers.Require<LocaDataReader>().Tr("PlacementWarning_NotOwnedLimit", new Dictionary<string, object> { ["count"] = limit }));
    }

    private void Show(string text)
    {
        _text.Text = text;
        _hideTime = Time.Seconds + _secondsShown;
        Owner.SetActive(true);
    }

    private void Hide() => Owner.SetActive(false);
}

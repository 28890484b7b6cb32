/*
 * Drives the brush overlay from the structure brush's notifications. Beginning a stroke
 * initialises the disc, updates move it and the end hides it. The notifications carry no position
 * here; it is read from the data reader, so the model must be updated before they are published.
 */
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Data;
using Korvex.Vantor.Core.Brushing.StructureBrush.Notification;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Controllers;

/// <summary>Shows the disc under a stroke of the structure brush.</summary>
public sealed class StructureBrushController : IController
{
    private readonly StructureBrushDataReader _dataReader = DataReaders.Cache.Require<StructureBrushDataReader>();
    private readonly AreaBoundsAdapter _areaBoundsAdapter = DataReaders.Cache.Require<AreaBoundsAdapter>();

    private readonly StructureBrushGlobalConfig _globalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructureBrushGlobalConfig>();

    private readonly BrushOverlayView _overlay = new();
    private Action? _unsubscribe;

    public StructureBrushController()
    {
        var bus = NotificationBuses.Core;
        bus.Subscribe<BeginStructureBrushPaintNotification>(OnBeginPaint, ref _unsubscribe);
        bus.Subscribe<UpdateStructureBrushPaintNotification>(UpdateOverlay, ref _unsubscribe);
        bus.Subscribe<EndStructureBrushPaintNotification>(_overlay.Hide, ref _unsubscribe);
    }

    public void Dispose()
    {
        _overlay.Dispose();
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    private void OnBeginPaint()
    {
        // With the preview disabled the overlay is not initialised for the stroke.
        if (!_globalConfig.EnablePreviewOverlay) return;
        _overlay.Initialize(_globalConfig.BrushPreviewOverlay, _globalConfig.InvalidPlacementColor);
        // Shows the disc where the stroke starts, before any movement.
        UpdateOverlay();
    }

    private void UpdateOverlay()
    {
        var position = _dataReader.ActiveBrushPosition;
        // Tests only the centre of the disc against the buildable area, so a disc that overlaps
        // the edge stays valid while its centre is inside. In the scenario editor it is never
        // invalid.
        _overlay.Follow(position, !Environment.IsScenarioEditor && !_areaBoundsAdapter.IsInBounds2D(position, AreaBoundsType.BuildableArea));
    }
}

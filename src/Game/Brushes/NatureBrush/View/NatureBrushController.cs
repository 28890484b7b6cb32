/*
 * Translates nature brush notifications into calls on the view adapter and the overlay. A stroke's
 * begin, update and end drive the disc, while place, destroy and mark notifications act on single
 * props. Configs and templates arrive through callbacks, possibly after the stroke or prop has
 * gone, so the callbacks check the current state before they show anything.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Notifications;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Brush;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Controllers;

/// <summary>Keeps the view of the nature props in sync with the model, and shows the brush's disc during a stroke.</summary>
public sealed class NatureBrushController : IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<NatureBrushController>();

    private readonly NatureBrushDataReader _dataReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly IAreaDataReader _areaDataReader = DataReaders.Cache.Require<IAreaDataReader>();

    private readonly NatureBrushGlobalConfig _globalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<NatureBrushGlobalConfig>();

    private readonly AssetRequests<BrushConfigBase> _brushConfigs = new();
    private readonly AssetRequests<NaturePropConfig> _propConfigs = new();
    private readonly AssetRequests<SceneObject> _templates = new();
    private readonly BrushOverlayView _overlay = new();
    private readonly INatureBrushViewAdapter _viewAdapter;
    /// <summary>
    /// The brush of the running stroke, and default between strokes. A config callback compares its
    /// own brush with this to notice that it is late.
    /// </summary>
    private ResourceRef<BrushResource> _strokeBrush;
    /// <summary>
    /// Null between strokes and until the stroke's config has arrived; UpdateOverlay does nothing
    /// during that time.
    /// </summary>
    private NatureBrushConfig? _strokeConfig;
    private Action? _unsubscribe;

    public NatureBrushController(INatureBrushViewAdapter viewAdapter)
    {
        _viewAdapter = viewAdapter;
        var bus = NotificationBuses.Core;
        // The subscriptions share _unsubscribe, so that Dispose can end them with one call.
        bus.Subscribe<BeginNatureBrushPaintNotification>(OnBeginPaint, ref _unsubscribe);
        bus.Subscribe<UpdateNatureBrushPaintNotification>(OnUpdatePaint, ref _unsubscribe);
        bus.Subscribe<EndNatureBrushPaintNotification>(OnEndPaint, ref _unsubscribe);
        bus.Subscribe<PlaceNaturePropNotification>(placed => CreateView(placed.NaturePropData), ref _unsubscribe);
        bus.Subscribe<DestroyNaturePropNotification>(destroyed => viewAdapter.DestroyNatureProp(destroyed.NaturePropId), ref _unsubscribe);
        bus.Subscribe<MarkNaturePropInvalidNotification>(marked => viewAdapter.MarkNaturePropInvalid(marked.NaturePropId), ref _unsubscribe);
        bus.Subscribe<UnmarkNaturePropInvalidNotification>(
            unmarked => viewAdapter.UnmarkNaturePropInvalid(unmarked.NaturePropId), ref _unsubscribe);
    }

    public void Dispose()
    {
        _brushConfigs.Dispose();
        _propConfigs.Dispose();
        _templates.Dispose();
        _overlay.Dispose();
        // The adapter is passed in but owned here: disposing the controller also disposes it, so
        // it must not be used elsewhere afterwards.
        _viewAdapter.Dispose();
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    private void OnBeginPaint()
    {
        var brush = _dataReader.ActiveNatureBrush;
        _strokeBrush = brush;
        // Drops the previous stroke's config, so that updates before the new one arrives do not
        // test with the old radius.
        _strokeConfig = null;
        // Without a brush or config asset the stroke merely has no disc; OnUpdatePaint still
        // creates views for its props.
        if (brush.GetNull()?.ConfigFile?.AssetId is not { } key) return;
        _brushConfigs.Load(key, loaded =>
        {
            // If a stroke with brush A ends and one with B begins before A's config arrives, A
            // differs from _strokeBrush and its callback is dropped. After the end of a stroke the
            // field is default, which drops it too.
            if (brush != _strokeBrush || loaded is not NatureBrushConfig config) return;
            _strokeConfig = config;
            _overlay.Initialize(config.BrushPreviewOverlay, _globalConfig.InvalidPlacementColor);
            // Places the disc at once instead of waiting for the next movement.
            UpdateOverlay();
        });
    }

    private void OnUpdatePaint()
    {
        UpdateOverlay();
        var newProps = _dataReader.GetNewNaturePropsToPlace();
        for (var i = 0; i < newProps.Count; i++) CreateView(newProps[i]);
    }

    private void OnEndPaint()
    {
        _strokeBrush = default;
        _strokeConfig = null;
        _overlay.Hide();
    }

    private void UpdateOverlay()
    {
        if (_strokeConfig is null) return;
        var position = _dataReader.ActiveNatureBrushPosition;
        // The disc counts as invalid if any spot within the brush radius is flagged out of bounds,
        // not just its centre. In the scenario editor it is never invalid.
        _overlay.Follow(
            position, !Environment.IsScenarioEditor && _areaDataReader.AnyFlagSet(position, _strokeConfig.Radius, AreaFlags.OutOfBounds, false));
    }

    /// <summary>
    /// Loads in two steps, because the template's address is known only from the config. The view
    /// therefore may appear later than the prop in the model.
    /// </summary>
    private void CreateView(NaturePropData prop) => _propConfigs.Load(prop.UniqueConfigId!, config =>
    {
        if (config is null)
        {
            _logger.Error("NaturePropConfig ({0}) could not be loaded and is ignored", prop.UniqueConfigId);
            return;
        }

        // A destroy notification during the load finds no instance in the adapter and is ignored
        // there. Creating the view afterwards would leave an instance that no later notification
        // removes, hence the model is asked again.
        _templates.Load(config.NaturePropAddress.AssetGuid, template =>
        {
            // The prop may have been destroyed while its assets were loading.
            if (template is not null && _dataReader.HasNatureProp(prop.Id))
                _viewAdapter.CreateNaturePropWithCollider(template, config.SizeRadius, config.Height, prop);
        });
    });
}

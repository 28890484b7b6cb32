/*
 * Paints, imports and deletes nature props while keeping the models, the area flags and the
 * listeners on the Core bus in step. A stroke runs from BeginPaint through Paint calls to
 * EndPaint; the placer decides when a tick is due and where props fit. The bulk deletions go
 * through DestroyNatureProp, so its layer check and flag clean-up apply to them too. Models are
 * written before a notification is published, so that handlers find the new state in the reader.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Notifications;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Services;

/// <inheritdoc/>
public sealed class NatureBrushService : INatureBrushService
{
    private static readonly ILogger _logger = LoggerProvider.Get<NatureBrushService>();

    private readonly NatureBrushDataReader _dataReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly PlacementSourceDataReader _placementSourceDataReader = DataReaders.Cache.Require<PlacementSourceDataReader>();
    private readonly NaturePropsPlacer _placer = new();
    private readonly AssetRequests<NaturePropConfig> _propConfigs = new();
    private readonly NatureBrushDataWriter _dataWriter;
    private readonly NaturePropFootprints _footprints;
    private readonly Action _publishBegin;
    private readonly Action _publishUpdate;
    private readonly Action _publishEnd;
    private readonly Action<PlaceNaturePropNotification> _publishPlace;
    private readonly Action<DestroyNaturePropNotification> _publishDestroy;
    private readonly Action<MarkNaturePropInvalidNotification> _publishMark;
    private readonly Action<UnmarkNaturePropInvalidNotification> _publishUnmark;
    private Action? _unsubscribe;

    /// <summary>Starts the import of the stored props, which completes as their configs load.</summary>
    public NatureBrushService(IAreaService areaService, NatureBrushDataWriter dataWriter)
    {
        _dataWriter = dataWriter;
        _footprints = new NaturePropFootprints(areaService);
        var bus = NotificationBuses.Core;
        _publishBegin = bus.GetPublishAction<BeginNatureBrushPaintNotification>();
        _publishUpdate = bus.GetPublishAction<UpdateNatureBrushPaintNotification>();
        _publishEnd = bus.GetPublishAction<EndNatureBrushPaintNotification>();
        _publishPlace = bus.GetPublishDataAction<PlaceNaturePropNotification>();
        _publishDestroy = bus.GetPublishDataAction<DestroyNaturePropNotification>();
        _publishMark = bus.GetPublishDataAction<MarkNaturePropInvalidNotification>();
        _publishUnmark = bus.GetPublishDataAction<UnmarkNaturePropInvalidNotification>();
        // A tool change drops the selected brush, so a brush chosen before the change has to be
        // selected again.
        bus.Subscribe<ActiveBuildToolChangedNotification>(() => SetSelectedBrushResource(ResourceRef<BrushResource>.Empty()), ref _unsubscribe);
        // The copy keeps the loop independent of Import, which may delete the prop it is given.
        foreach (var prop in _dataReader.GetAllNatureProps().ToArray()) Import(prop);
    }

    public void SetSelectedBrushResource(ResourceRef<BrushResource> natureBrush)
    {
        _dataWriter.SetActiveNatureBrush(natureBrush);
        // The placer skips this during a stroke; the next BeginPaint then loads the stored
        // selection.
        _placer.Preload(natureBrush);
    }

    public void BeginPaint(Vector3 position)
    {
        // This also stops the timer of a stroke that was not ended.
        _placer.BeginPlacement(_dataReader.ActiveNatureBrush);
        _dataWriter.SetActiveNatureBrushPosition(position);
        _publishBegin();
    }

    public void Paint(Vector3 position)
    {
        // Clearing happens even when no tick is due; otherwise the update below would present the
        // previous batch as new again.
        _dataWriter.ClearNaturePropsToPlace();
        _dataWriter.SetActiveNatureBrushPosition(position);
        var source = _placementSourceDataReader.GetCurrentSource();
        // The span looks into the placer's own list and is valid only until its next call, so it
        // is used up here.
        foreach (var placement in _placer.GetPropsAround(position))
        {
            var prop = _dataWriter.PersistNatureProp(
                placement.NaturePropConfigAddress, placement.Position, placement.Rotation, placement.Scale, source);
            _dataWriter.AddNewNaturePropToPlace(prop);
            // The radius is the config's, without the random scale, just as in Import, so a prop
            // claims the same circle after loading. Flags are set after the whole batch is chosen,
            // which is why the placer compares the props of one tick itself.
            _footprints.Add(prop, placement.NaturePropConfig.SizeRadius);
        }

        // Published even if nothing was placed, since the brush position has changed.
        _publishUpdate();
    }

    public void EndPaint()
    {
        _placer.StopPlacement();
        _publishEnd();
    }

    public void DestroyNatureProp(NaturePropId naturePropId)
    {
        if (!_dataReader.HasNatureProp(naturePropId) || !_placementSourceDataReader.CanDelete(naturePropId.PlacementSource)) return;
        // The footprint goes first, because finding it needs the position from the record that the
        // next line deletes.
        _footprints.Remove(_dataReader.GetNatureProp(naturePropId));
        _dataWriter.DeleteNatureProp(naturePropId);
        _publishDestroy(new DestroyNaturePropNotification(naturePropId));
    }

    public void DestroyAllNatureProps()
    {
        // The copy is needed as each deletion changes the listed collection. Props of protected
        // layers remain.
        foreach (var prop in _dataReader.GetAllNatureProps().ToArray()) DestroyNatureProp(prop.Id);
    }

    public void MarkNaturePropInvalid(NaturePropId naturePropId)
    {
        _dataWriter.MarkNaturePropInvalid(naturePropId);
        _publishMark(new MarkNaturePropInvalidNotification(naturePropId));
    }

    public void UnmarkNaturePropInvalid(NaturePropId naturePropId)
    {
        _dataWriter.UnmarkNaturePropInvalid(naturePropId);
        _publishUnmark(new UnmarkNaturePropInvalidNotification(naturePropId));
    }

    public void DestroyInvalidNatureProps()
    {
        foreach (var id in _dataReader.GetInvalidNatureProps().ToArray()) DestroyNatureProp(id);
        // Deleting does not remove marks, so they are cleared here, including those of props that
        // survived because their layer may not be deleted.
        UnmarkAllNaturePropsInvalid();
    }

    public void UnmarkAllNaturePropsInvalid()
    {
        foreach (var id in _dataReader.GetInvalidNatureProps().ToArray()) UnmarkNaturePropInvalid(id);
    }

    public void SetNatureBrushActive(bool active) => _dataWriter.SetNatureBrushActive(active);

    public void Dispose()
    {
        // Stops the timer without publishing the end of the stroke.
        _placer.StopPlacement();
        _propConfigs.Dispose();
        _unsubscribe?.Invoke();
        // With the field empty, a second call does not unsubscribe again.
        _unsubscribe = null;
    }

    private void Import(NaturePropData prop)
    {
        if (prop.UniqueConfigId is null)
        {
            _logger.Error("Could not import nature prop - UniqueConfigId is null");
            // Deleted through the writer alone: this prop has no footprint yet and was never
            // announced, so there is nothing to undo.
            _dataWriter.DeleteNatureProp(prop.Id);
            return;
        }

        // The callback may run after the prop was deleted, hence the HasNatureProp check; without
        // it, cells would stay flagged for a prop that is gone.
        _propConfigs.Load(prop.UniqueConfigId, config =>
        {
            if (config is null)
            {
                // The record stays: deleting it would make a missing asset a permanent loss at the next save.
                _logger.Error("Could not load config for nature prop with UniqueId '{0}'", prop.UniqueConfigId);
            }
            else if (_dataReader.HasNatureProp(prop.Id))
            {
                _footprints.Add(prop, config.SizeRadius);
                _publishPlace(new PlaceNaturePropNotification(prop));
            }
        });
    }
}

/*
 * Turns the brush's input into structures, brush data and notifications. A stroke runs through
 * StartPaint, any number of Paint calls and EndPaint; only Paint creates structures, and only when
 * the placer returns a placement. The data writer holds the active state, the brush and its
 * position for others to read. A change of the active build tool, heard on the Core bus, switches
 * the brush off and empties the active brush until Dispose ends that subscription.
 */
using Korvex.Vantor.Core.Brushing.StructureBrush.Data;
using Korvex.Vantor.Core.Brushing.StructureBrush.Notification;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Services;

/// <inheritdoc/>
public sealed class StructureBrushService : IStructureBrushService
{
    private readonly IConfigDataReader _configDataReader = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly PlacementSourceDataReader _placementSourceDataReader;
    private readonly IStructureService _structureService;
    private readonly StructureBrushDataWriter _dataWriter;
    private readonly IStructureBrushPropPlacer _placer;
    /// <summary>
    /// The publish actions are fetched once in the constructor and reused, because Paint publishes
    /// on each call.
    /// </summary>
    private readonly Action _publishBegin;
    private readonly Action _publishUpdate;
    private readonly Action _publishEnd;
    private Action? _unsubscribe;

    public StructureBrushService(
        PlacementSourceDataReader placementSourceDataReader, IStructureService structureService, StructureBrushDataWriter dataWriter,
        IStructureBrushPropPlacer placer)
    {
        _placementSourceDataReader = placementSourceDataReader;
        _structureService = structureService;
        _dataWriter = dataWriter;
        _placer = placer;
        var bus = NotificationBuses.Core;
        _publishBegin = bus.GetPublishAction<BeginStructureBrushPaintNotification>();
        _publishUpdate = bus.GetPublishAction<UpdateStructureBrushPaintNotification>();
        _publishEnd = bus.GetPublishAction<EndStructureBrushPaintNotification>();
        bus.Subscribe<ActiveBuildToolChangedNotification>(OnActiveBuildToolChanged, ref _unsubscribe);
    }

    public void SetStructureBrushActive(bool value) => _dataWriter.SetStructureBrushActive(value);

    public void SetActiveBrush(ResourceRef<BrushResource> brushResource)
    {
        // An invalid reference still reaches the data writer, while the placer loads nothing for
        // it.
        _placer.Initialize(brushResource);
        _dataWriter.SetActiveBrush(brushResource);
    }

    public void Paint(Vector3 worldPosition, Quaternion? defaultStructureRotation)
    {
        // Null is a normal result, for example while the brush loads or the stroke time has not
        // passed. The position and the update below still go out then.
        if (_placer.GetPropPlacement(worldPosition, defaultStructureRotation) is { } placement)
        {
            var resource = _configDataReader.GetResourceRef<StructureResource>((IResourceRefConfig)placement.StructureToPlace);
            _structureService.CreateStructure(
                resource, placement.Position, placement.Rotation, StructureType.BrushedStructure, _placementSourceDataReader.GetCurrentSource());
        }

        // Written before publishing, so a subscriber that reads the position gets the one of this
        // call.
        _dataWriter.SetBrushPosition(worldPosition);
        _publishUpdate();
    }

    public void StartPaint(Vector3 worldPosition)
    {
        // Nothing is placed here; the first structure of a stroke can only come from Paint.
        _dataWriter.SetBrushPosition(worldPosition);
        _publishBegin();
    }

    public void EndPaint() => _publishEnd();

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        // Cleared so that a second Dispose does nothing.
        _unsubscribe = null;
    }

    private void OnActiveBuildToolChanged()
    {
        // Uses the same setters as outside callers, so the data writer learns of both changes.
        SetStructureBrushActive(false);
        SetActiveBrush(ResourceRef<BrushResource>.Empty());
    }
}

/*
 * Pins come from a pool and are tracked by structure id while shown. CreatePreviewStructureIcon
 * takes one and shows it; DestroyPreviewStructureIcon drops it from the map, starts its hide
 * animation and lets a timer return it to the pool. Pins and their cards hang below one root
 * object, which ApplyViewMode switches on only in the build view.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>Keeps one marker over each structure that the player does not own. Markers are only shown in the build view.</summary>
public sealed class NotOwnedStructureMarkerHandler : IDisposable
{
    private const float HideAnimationSeconds = 0.3f;
    private const int BelowAllScreens = -1;

    private readonly CameraDataReader _camera = DataReaders.Cache.Require<CameraDataReader>();
    private readonly SceneObject _root = new("NotOwnedMarkers");

    /// <summary>A marker leaves this map when it starts to hide; from then on only its own timer refers to it.</summary>
    private readonly Dictionary<StructureId, NotOwnedStructureMarker> _notOwnedStructureIcons = [];

    private readonly IRoutineRunner _routines;
    private readonly IStructuresDataReader _reader;
    private readonly StructuresGlobalConfig _config;
    private readonly ComponentPool<NotOwnedStructureMarker> _pool;
    private readonly Canvas _cards;
    private Action? _unsubscribe;

    public NotOwnedStructureMarkerHandler(IRoutineRunner routineRunner, IStructuresDataReader reader, StructuresGlobalConfig config)
    {
        _routines = routineRunner;
        _reader = reader;
        _config = config;
        _pool = new ComponentPool<NotOwnedStructureMarker>(config.NotOwnedStructureMarkerTemplate.Owner, _root.Transform);
        var cards = new SceneObject("Cards", new RectTransform());
        cards.SetParent(_root);
        // The canvas is a child of _root, so switching the root off hides the cards together with
        // the pins.
        _cards = cards.AddComponent<Canvas>();
        _cards.RenderKind = CanvasKind.Camera;
        _cards.SortingOrder = BelowAllScreens;
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(_ => ApplyViewMode(), ref _unsubscribe);
        // The notification only reports changes, so the current view mode has to be applied once
        // here.
        ApplyViewMode();
    }

    public void CreatePreviewStructureIcon(StructureId structureId, Vector3 position, StructureConfig config)
    {
        // Hides an earlier marker of the same structure; otherwise Add below would throw on the
        // duplicate key.
        DestroyPreviewStructureIcon(structureId);
        // Puts the pin at the structure's top: with 10 m tiles and a TileHeight of 2 it stands 20
        // m above the position.
        var top = position + Vectors.Up * (_config.TileSizeInMetres * config.TileHeight);
        var marker = _pool.Get(top, Quaternion.Identity)!;
        // Hide has reset the id of a reused marker, and without one IsAt reports no hit.
        marker.StructureId = structureId;
        marker.Show(_reader.GetStructure(structureId).ResourceRef, _cards);
        _notOwnedStructureIcons.Add(structureId, marker);
    }

    public void DestroyPreviewStructureIcon(StructureId structureId)
    {
        // An id without a marker is ignored, so callers need not check first.
        if (!_notOwnedStructureIcons.Remove(structureId, out var marker)) return;
        marker.Hide();
        // Freeing the marker at once would cut off its hide animation.
        _routines.Invoke(Release, marker, HideAnimationSeconds);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _notOwnedStructureIcons.Clear();
        _pool.Dispose();
        EngineObject.Destroy(_root);
    }

    private void Release(NotOwnedStructureMarker marker)
    {
        // The timer can fire after Dispose, when the pool no longer takes markers back.
        if (!_pool.IsDisposed) _pool.Free(marker);
    }

    private void ApplyViewMode()
    {
        var isBuilding = _camera.GetCameraViewMode() == CameraViewMode.Build;
        _root.SetActive(isBuilding);
        if (!isBuilding) return;

        // Deactivating has reset their animators.
        foreach (var marker in _notOwnedStructureIcons.Values) marker.Show();
    }
}

/*
 * Works out at construction which terrain tiles lie far from the camera's area and stores their
 * indexes through the data writer. When the camera's view mode changes, the notification handler
 * reads them back and disables those tiles for build mode, or enables all tiles for any other
 * mode. The far tiles are not recomputed on a mode change.
 */
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <summary>Disables distant terrain tiles in build mode.</summary>
public interface ITerrainService : IService
{
    void DisableBuildModeTiles();

    void EnableDioramaModeTiles();
}

/// <inheritdoc/>
public sealed class TerrainService : ITerrainService
{
    private readonly ITerrainAdapter _terrainAdapter;
    private readonly AreaBoundsAdapter _areaBoundsAdapter = DataReaders.Cache.Require<AreaBoundsAdapter>();
    private readonly TerrainDataWriter _terrainDataWriter;
    private readonly TerrainDataReader _terrainDataReader;
    private Action? _unsubscribeNotifications;

    public TerrainService(TerrainDataWriter terrainDataWriter, TerrainDataReader terrainDataReader, ITerrainAdapter terrainAdapter)
    {
        (_terrainDataWriter, _terrainDataReader, _terrainAdapter) = (terrainDataWriter, terrainDataReader, terrainAdapter);
        NotificationBuses.Core
            .Subscribe<CameraViewModeChangedNotification>(OnCameraViewModeChanged, ref _unsubscribeNotifications);
        // Tiles must already have their data here, because the search reads their sizes and
        // bounds. In the scenario editor the search is skipped.
        if (!Environment.IsScenarioEditor) _terrainDataWriter.SetDisableInBuildModeTileIndexes(FindFarTiles());
    }

    public void DisableBuildModeTiles()
    {
        // A null list means nothing was computed, and the tiles are left as they are.
        if (_terrainDataReader.GetDisableInBuildModeTiles() is { } tiles) _terrainAdapter.DisableTiles(tiles);
    }

    public void EnableDioramaModeTiles() => _terrainAdapter.EnableAllTiles();

    public void Dispose()
    {
        // Clearing the delegate makes a second call do nothing.
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    // The camera reader may be registered after the terrain, so it is looked up only when the view changes.
    private void OnCameraViewModeChanged(CameraViewModeChangedNotification notification)
    {
        // Without a camera reader the comparison is false, so all tiles are enabled.
        if (DataReaders.Cache.Get<CameraDataReader>()?.GetCameraViewMode() == CameraViewMode.Build) DisableBuildModeTiles();
        else EnableDioramaModeTiles();
    }

    /// <summary>Tiles whose centre lies outside the camera's area and more than a tile's diagonal from its outline.</summary>
    private List<int> FindFarTiles()
    {
        var size = _terrainAdapter.GetTileSize();
        var centers = _terrainAdapter.GetTilePositions();
        var far = new List<int>();
        for (var i = 0; i < centers.Count; i++)
        {
            var nearest = _areaBoundsAdapter.GetClosestPosition(centers[i], AreaBoundsType.Camera);
            // Compares squares on the ground plane, ignoring height: with a tile size of 100 the
            // limit is 20000, a distance of about 141. A tile's corners are only about 71 from its
            // centre, so a tile that reaches the outline is kept. The bounds test keeps tiles deep
            // inside the area, which are also far from its outline.
            if (Vector2.DistanceSquared(nearest.ToXz(), centers[i].ToXz()) > 2f * size * size &&
                !_areaBoundsAdapter.IsInBounds2D(centers[i], AreaBoundsType.Camera))
            {
                // Stores the position in the adapter's list, which is the index DisableTiles
                // expects.
                far.Add(i);
            }
        }

        return far;
    }
}

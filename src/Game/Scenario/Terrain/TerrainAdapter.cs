/*
 * Maps tile operations onto the container's list, so an index from GetTilePositions names the same
 * tile in DisableTiles while that list is unchanged.
 */
namespace Korvex.Vantor.Core.Scenario.Adapters;

/// <summary>Accesses terrain tiles by index.</summary>
public interface ITerrainAdapter
{
    /// <summary>The tile centres.</summary>
    IReadOnlyList<Vector3> GetTilePositions();

    void DisableTiles(IReadOnlyList<int> indexes);

    void EnableAllTiles();

    float GetTileSize();
}

/// <inheritdoc/>
public sealed class TerrainAdapter(TerrainReferenceContainer terrainReferenceContainer) : ITerrainAdapter
{
    private readonly TerrainReferenceContainer _terrainReferenceContainer = terrainReferenceContainer;

    /// <summary>
    /// Adds the centre of the data's bounds to the tile's position, ignoring rotation and scale, so
    /// every tile needs its data loaded.
    /// </summary>
    public IReadOnlyList<Vector3> GetTilePositions() =>
        [.. _terrainReferenceContainer.TerrainReferences.Select(static tile => tile.Transform.Position + tile.Data!.Bounds.Center)];

    public void DisableTiles(IReadOnlyList<int> indexes)
    {
        foreach (var index in indexes) _terrainReferenceContainer.TerrainReferences[index].Owner.SetActive(false);
    }

    public void EnableAllTiles() => _terrainReferenceContainer.SetTerrainActive(true);

    /// <summary>
    /// Takes tile 0's x size for all tiles, so the list must not be empty.
    /// </summary>
    public float GetTileSize() => _terrainReferenceContainer.TerrainReferences[0].Data!.Size.X;
}

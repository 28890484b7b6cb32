namespace Korvex.Vantor.Core.PlacementSources.Data;

/// <summary>Reads which content layers may be edited or deleted, and which layer new items belong to.</summary>
public sealed class PlacementSourceDataReader(PlacementSourceTransientModel model) : IDataReader
{
    public bool CanEditRoads(PlacementSource source) => Allows(model.CanEditRoads, source);

    public bool CanEditStructures(PlacementSource source) => Allows(model.CanEditStructures, source);

    public bool CanDelete(PlacementSource source) => Allows(model.CanDelete, source);

    public PlacementSource GetCurrentSource() => model.CurrentSource;

    private static bool Allows(PlacementSource mask, PlacementSource source) => mask == PlacementSource.All || (int)(source & mask) > 0;
}

/// <summary>Changes the edit masks. Held by the placement source service.</summary>
public sealed class PlacementSourceDataWriter(PlacementSourceTransientModel model) : IDataWriter
{
    public void SetEditStructurePlacementSource(PlacementSource mask) => model.CanEditStructures = mask;

    public void SetEditRoadPlacementSource(PlacementSource mask) => model.CanEditRoads = mask;
}

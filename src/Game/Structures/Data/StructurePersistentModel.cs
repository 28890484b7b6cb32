using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>The stored structures of a map, of every layer.</summary>
public sealed class StructurePersistentModel : IPersistentModel
{
    public Dictionary<StructureId, StructureData> Structures { get; set; } = [];

    /// <summary>What the player placed by hand, oldest first.</summary>
    public List<StructureId> UserStructurePlacementOrder { get; set; } = [];

    public Dictionary<PlacementSource, int> LastSourceStructureId { get; set; } = [];

    public void InitializeEmpty()
    {
    }

    public void Initialize()
    {
    }

    /// <inheritdoc cref="LayerNumbers.Check"/>
    public void OnDeserialized()
    {
        LayerNumbers.Check(Structures, static structure => structure.Id, LastSourceStructureId);
        foreach (var structure in Structures.Values)
        {
            // The import would fail at it every time, and the challenge could not be entered any more.
            if (!Enum.IsDefined(structure.StructureType)) throw new InvalidDataException($"{structure.Id} has the unknown type {structure.StructureType}.");
            if (!PersistentMapDataModel.IsOnMap(structure.Position) || !float.IsFinite(structure.Rotation.LengthSquared()))
                throw new InvalidDataException($"The placement of {structure.Id} is broken.");
        }
    }

    /// <summary>The last index issued in the layer, or -1.</summary>
    public int GetCurrentId(PlacementSource placementSource) => LayerNumbers.Last(LastSourceStructureId, placementSource);

    /// <summary>The id that the next commit will assign.</summary>
    public StructureId GetNextStructureId(PlacementSource placementSource) => new(GetCurrentId(placementSource) + 1, placementSource);

    public StructureId CommitAndGetNextStructureId(PlacementSource placementSource) =>
        new(LayerNumbers.Issue(LastSourceStructureId, placementSource), placementSource);

    /// <summary>Adds another layer; throws on a duplicate id. The placement order is not merged.</summary>
    public void Merge(StructurePersistentModel toMerge)
    {
        Structures = LayerNumbers.Join(Structures, toMerge.Structures);
        MergeLastStructureId(toMerge.LastSourceStructureId);
    }

    public void MergeLastStructureId(Dictionary<PlacementSource, int> toMerge) => LayerNumbers.Raise(LastSourceStructureId, toMerge);
}

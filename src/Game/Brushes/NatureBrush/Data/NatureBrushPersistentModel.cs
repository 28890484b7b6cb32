using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>The stored nature props of a map, of every layer.</summary>
public sealed class NatureBrushPersistentModel : IPersistentModel
{
    private const float LargestScale = 100f;

    public Dictionary<NaturePropId, NaturePropData> NatureProps { get; set; } = [];

    public Dictionary<PlacementSource, int> LastSourceNaturePropId { get; set; } = [];

    public void InitializeEmpty()
    {
    }

    /// <inheritdoc cref="LayerNumbers.Check"/>
    public void OnDeserialized()
    {
        LayerNumbers.Check(NatureProps, static prop => prop.Id, LastSourceNaturePropId);
        foreach (var prop in NatureProps.Values)
        {
            // Its collider would break the physics of every area until the next start.
            var isPlaced = PersistentMapDataModel.IsOnMap(prop.Position) && float.IsFinite(prop.Rotation.LengthSquared());
            if (!isPlaced || !(MathF.Abs(prop.Scale) <= LargestScale)) throw new InvalidDataException($"The placement of {prop.Id} is broken.");
        }
    }

    /// <summary>The last index issued in the layer, or -1.</summary>
    public int GetCurrentId(PlacementSource placementSource) => LayerNumbers.Last(LastSourceNaturePropId, placementSource);

    /// <summary>The id that the next commit will assign.</summary>
    public NaturePropId GetNextNatureBrushId(PlacementSource placementSource) => new(GetCurrentId(placementSource) + 1, placementSource);

    public NaturePropId CommitAndGetNextNatureId(PlacementSource placementSource) =>
        new(LayerNumbers.Issue(LastSourceNaturePropId, placementSource), placementSource);

    /// <summary>Adds another layer; throws on a duplicate id.</summary>
    public void Merge(NatureBrushPersistentModel toMerge)
    {
        NatureProps = LayerNumbers.Join(NatureProps, toMerge.NatureProps);
        MergeNatureBrushId(toMerge.LastSourceNaturePropId);
    }

    public void MergeNatureBrushId(Dictionary<PlacementSource, int> toMerge) => LayerNumbers.Raise(LastSourceNaturePropId, toMerge);
}

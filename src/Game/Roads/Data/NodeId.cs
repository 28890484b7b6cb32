/*
 * Pairs an index with the layer that issued it, so equal indices from different layers are
 * different ids. GraphData issues new ones from a counter for each layer.
 */
using System.ComponentModel;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Identifies a junction or the end of a road.</summary>
[TypeConverter(typeof(IdStringConverter<NodeId>))]
[JsonConverter(typeof(LayeredIdJsonConverter<NodeId>))]
public readonly record struct NodeId(int Index, PlacementSource PlacementSource) : ILayeredId<NodeId>
{
    /// <summary>
    /// Lies in the MapSpace layer through the constructor below, so -1 in another layer does not
    /// equal it.
    /// </summary>
    public static readonly NodeId INVALID = new(-1);

    public NodeId(int index)
        : this(index, PlacementSource.MapSpace)
    {
    }

    public static NodeId Create(int index, PlacementSource placementSource) => new(index, placementSource);

    public override int GetHashCode() => (int)PlacementSource ^ unchecked(Index * 397);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {PlacementSource}|{Index}";
}

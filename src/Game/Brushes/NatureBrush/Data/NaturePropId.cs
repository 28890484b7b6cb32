/*
 * Names a prop by an index and the layer that issued it, so the same index can occur in several
 * layers without a clash.
 */
using System.ComponentModel;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>Identifies a tree, bush or stone of the map.</summary>
[TypeConverter(typeof(IdStringConverter<NaturePropId>))]
[JsonConverter(typeof(LayeredIdJsonConverter<NaturePropId>))]
public readonly record struct NaturePropId(int Index, PlacementSource PlacementSource) : ILayeredId<NaturePropId>
{
    public static readonly NaturePropId INVALID = new(-1, PlacementSource.None);

    public NaturePropId(int index)
        : this(index, PlacementSource.MapSpace)
    {
    }

    public static NaturePropId Create(int index, PlacementSource placementSource) => new(index, placementSource);

    /// <summary>
    /// The product may exceed the int range for large indexes; unchecked lets it wrap instead of
    /// throwing.
    /// </summary>
    public override int GetHashCode() => unchecked(Index * 397) ^ (int)PlacementSource;

    /// <summary>
    /// Both parts must match INVALID, so index -1 in another layer is still printed in full.
    /// </summary>
    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {PlacementSource}|{Index}";
}

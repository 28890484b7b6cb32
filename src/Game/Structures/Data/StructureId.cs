/*
 * Pairs an index with the layer it was issued in, so index 5 can exist once per layer without a
 * clash. The attributes let it serve as a dictionary key and as a value in JSON.
 */
using System.ComponentModel;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>Identifies a structure of the map.</summary>
[TypeConverter(typeof(IdStringConverter<StructureId>))]
[JsonConverter(typeof(LayeredIdJsonConverter<StructureId>))]
public readonly record struct StructureId(int Index, PlacementSource PlacementSource) : ILayeredId<StructureId>
{
    public static readonly StructureId INVALID = new(-1, PlacementSource.None);

    public StructureId(int index)
        : this(index, PlacementSource.MapSpace)
    {
    }

    public static StructureId Create(int index, PlacementSource placementSource) => new(index, placementSource);

    /// <summary>
    /// Wraps on overflow instead of throwing. Index 2 with a source numbered 1 gives 794 ^ 1 = 795.
    /// </summary>
    public override int GetHashCode() => (int)PlacementSource ^ unchecked(Index * 397);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {PlacementSource}|{Index}";
}

/*
 * Pairs an index with a placement source, so the same index under two sources gives two different
 * ids. The attributes on the type hand its string and JSON conversion to shared converters.
 */
using System.ComponentModel;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Identifies a point of a road.</summary>
[TypeConverter(typeof(IdStringConverter<PointId>))]
[JsonConverter(typeof(LayeredIdJsonConverter<PointId>))]
public readonly record struct PointId(int Index, PlacementSource PlacementSource) : ILayeredId<PointId>
{
    /// <summary>
    /// Equals only index -1 in MapSpace. A default PointId has index 0 and is therefore not
    /// INVALID.
    /// </summary>
    public static readonly PointId INVALID = new(-1);

    public PointId(int index)
        : this(index, PlacementSource.MapSpace)
    {
    }

    public static PointId Create(int index, PlacementSource placementSource) => new(index, placementSource);

    /// <summary>
    /// Index overflow wraps instead of throwing.
    /// </summary>
    public override int GetHashCode() => (int)PlacementSource ^ unchecked(Index * 397);

    public override string ToString() => this == INVALID ? "INVALID" : $"PointId: {PlacementSource}|{Index}";
}

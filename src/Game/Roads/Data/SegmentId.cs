/*
 * Pairs an index with a placement source; both must match for two ids to be equal. The
 * one-argument constructor assumes MapSpace.
 */
using System.ComponentModel;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Identifies one drawn road.</summary>
[TypeConverter(typeof(IdStringConverter<SegmentId>))]
[JsonConverter(typeof(LayeredIdJsonConverter<SegmentId>))]
public readonly record struct SegmentId(int Index, PlacementSource PlacementSource) : ILayeredId<SegmentId>
{
    /// <summary>
    /// A default SegmentId has index 0, so it does not equal this value.
    /// </summary>
    public static readonly SegmentId INVALID = new(-1);

    public SegmentId(int index)
        : this(index, PlacementSource.MapSpace)
    {
    }

    public static SegmentId Create(int index, PlacementSource placementSource) => new(index, placementSource);

    /// <summary>
    /// Mixes in the source, so equal indexes from different sources tend to hash apart; overflow
    /// wraps.
    /// </summary>
    public override int GetHashCode() => (int)PlacementSource ^ unchecked(Index * 397);

    public override string ToString() => this == INVALID ? "INVALID" : $"SegmentId: {PlacementSource}|{Index}";

    /// <summary>
    /// Segment.ToString uses this form, which drops the type prefix.
    /// </summary>
    public string ToShortString() => this == INVALID ? "INVALID" : $"{PlacementSource}|{Index}";
}

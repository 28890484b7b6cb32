using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// An id that each layer of content numbers for itself: roads, structures and nature props of the map, the challenge and
/// the player are merged without clashes.
/// </summary>
public interface ILayeredId<out TSelf>
    where TSelf : struct, ILayeredId<TSelf>
{
    int Index { get; }

    PlacementSource PlacementSource { get; }

    static abstract TSelf Create(int index, PlacementSource placementSource);
}

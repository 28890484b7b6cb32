using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// An id that is numbered per content layer, so that the roads, structures and nature props of the map, the challenge and
/// the player merge without clashes.
/// </summary>
public interface ILayeredId<out TSelf>
    where TSelf : struct, ILayeredId<TSelf>
{
    int Index { get; }

    PlacementSource PlacementSource { get; }

    static abstract TSelf Create(int index, PlacementSource placementSource);
}

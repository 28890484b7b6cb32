using Korvex.Library.Serializer.Json;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// The only types that a stored text may name. Saves, preferences and map texts come from outside: anything else they name
/// is refused before an object of it exists.
/// </summary>
public static class GameDataTypes
{
    public static ClosedTypeBinder Binder { get; } = new(
    [
        typeof(CoreDataModel),
        typeof(PersistentMapDataModel),
        typeof(ChallengeMapDataModel),
        typeof(RoadsPersistentModel),
        typeof(GraphData),
        typeof(StructurePersistentModel),
        typeof(NatureBrushPersistentModel),
    ]);
}

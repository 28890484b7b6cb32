using Korvex.Library.Serializer.Json;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Allowlist of the types that stored JSON may name. Saves, preferences and maps are untrusted input: any other type is
/// rejected before it is instantiated.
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

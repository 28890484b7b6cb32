/*
 * Keeps one graph per view type and restores the Default entry after clearing, saving and loading.
 * Saving strips the other two view types from this live model, while merging and comparing work
 * graph by graph.
 */
using System.Runtime.Serialization;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The persisted roads of a map. Only built roads are saved.</summary>
public sealed class RoadsPersistentModel : IPersistentModel
{
    public Dictionary<RoadGraphViewType, GraphData> Graphs { get; set; } = [];

    public void InitializeEmpty()
    {
        Graphs.Clear();
        Initialize();
    }

    /// <summary>Makes sure that there is a graph for built roads.</summary>
    public void Initialize() => Graphs.TryAdd(RoadGraphViewType.Default, new GraphData());

    [OnSerializing]
    public void OnSerializing(StreamingContext context)
    {
        // This removes the entries from the dictionary in use, not from a copy, so they are gone
        // once the save is done.
        Graphs.Remove(RoadGraphViewType.Preview);
        Graphs.Remove(RoadGraphViewType.CurveHelper);
    }

    [OnSerialized]
    public void OnSerialized(StreamingContext context) => Initialize();

    /// <exception cref="InvalidDataException">The stored roads are inconsistent and could not be built.</exception>
    public void OnDeserialized()
    {
        // Must come before the lookup below, which throws when the loaded data has no Default
        // graph.
        Initialize();
        Graphs[RoadGraphViewType.Default].Validate();
    }

    public void Merge(RoadsPersistentModel persistentModel)
    {
        foreach (var (viewType, graph) in persistentModel.Graphs)
        {
            // A missing graph starts empty and is then merged into, so the two models never share
            // one GraphData instance.
            if (!Graphs.TryGetValue(viewType, out var own)) Graphs.Add(viewType, own = new GraphData());
            own.Merge(graph);
        }
    }

    public bool ValueEquals(RoadsPersistentModel otherPersistentModel)
    {
        foreach (var viewType in Enum.GetValues<RoadGraphViewType>())
        {
            var own = Graphs.GetValueOrDefault(viewType);
            var other = otherPersistentModel.Graphs.GetValueOrDefault(viewType);
            // A graph present on one side only makes the models unequal, even if it is empty;
            // absent on both sides counts as equal.
            if (own is null != other is null || (own is not null && !own.ValueEquals(other!))) return false;
        }

        return true;
    }
}

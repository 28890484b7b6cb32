namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Finds a view's graph in the two road models, for the reader and the writer.</summary>
internal static class RoadGraphs
{
    public static GraphData Select(RoadsPersistentModel persistentModel, RoadsTransientModel transientModel, RoadGraphViewType view) =>
        view switch
        {
            RoadGraphViewType.Preview => transientModel.TransientGraphs[view],
            RoadGraphViewType.Default => persistentModel.Graphs[view],
            _ => throw new NotSupportedException(view.ToString()),
        };
}

using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The road being drawn, derived data for all roads, and the selected road type.</summary>
public sealed class RoadsTransientModel : ISimpleTransientModel
{
    public Dictionary<RoadGraphViewType, GraphData> TransientGraphs { get; set; } = [];

    public Dictionary<RoadGraphViewType, TransientGraphData> TransientGraphData { get; set; } = [];

    /// <summary>The road type chosen for drawing; empty when none is.</summary>
    public ResourceRef<RoadResource> ActiveRoadResource { get; set; }

    /// <summary>Whether the scenario has a separate challenge layer.</summary>
    public bool RoadSubscenesMapDataFormat { get; set; }

    public void Initialize()
    {
        TransientGraphData = [];
        TransientGraphs.TryAdd(RoadGraphViewType.Preview, new GraphData());
        foreach (var viewType in Enum.GetValues<RoadGraphViewType>())
        {
            var data = new TransientGraphData();
            data.Initialize();
            TransientGraphData.Add(viewType, data);
        }
    }
}

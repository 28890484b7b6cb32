using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Global.Filtering.Data;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.ScenarioEditor.Filtering;

/// <summary>The scenario editor's filter: any number of tags, and a search text per tool.</summary>
public sealed class ScenarioEditorFilteringModel : FilteringModel
{
    public ScenarioEditorFilteringModel() => MaxActiveFilters = int.MaxValue;

    public Dictionary<BuildToolType, string> NameFilters { get; set; } = [];

    public List<ResourceRef<RoadResource>> FilteredRoads { get; set; } = [];

    public List<ResourceRef<BrushResource>> FilteredBrushes { get; set; } = [];

    public List<ConfigRef> FilteredBulldoze { get; set; } = [];

    public List<ConfigRef> FilteredNatureProps { get; set; } = [];
}

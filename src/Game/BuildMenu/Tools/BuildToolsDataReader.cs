using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.BuildTools.Data;

/// <summary>Tells the input, the build menu and the tutorial which tool is active, and what it selects by default.</summary>
public sealed class BuildToolsDataReader(BuildToolsModel buildToolsModel) : IDataReader
{
    private readonly BuildToolsModel _buildToolsModel = buildToolsModel;

    public BuildToolType ActiveTool => _buildToolsModel.ActiveTool;

    public ResourceRef<RoadResource> GetDefaultRoad() => _buildToolsModel.DefaultRoad;

    public ResourceRef<BrushResource> GetDefaultBrush() => _buildToolsModel.DefaultBrush;

    public ConfigRef GetDefaultBulldoze() => _buildToolsModel.DefaultBulldoze;
}

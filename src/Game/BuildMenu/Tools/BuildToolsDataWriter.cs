namespace Korvex.Vantor.Core.BuildTools.Data;

/// <summary>Stores the active tool. Held by the build tools service.</summary>
public sealed class BuildToolsDataWriter(BuildToolsModel model) : IDataWriter
{
    public void SetActiveTool(BuildToolType tool) => model.ActiveTool = tool;
}

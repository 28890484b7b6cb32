/*
 * Stores the active tool through the writer and announces each change on the core bus.
 */
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Notifications;

namespace Korvex.Vantor.Core.BuildTools.Services;

/// <summary>Switches between the build tools.</summary>
public interface IBuildToolsService : IService
{
    /// <summary>Publishes <see cref="ActiveBuildToolChangedNotification"/> unless the tool is active already.</summary>
    void SetActiveBuildTool(BuildToolType tool);
}

/// <inheritdoc cref="IBuildToolsService"/>
public sealed class BuildToolsService(BuildToolsDataReader reader, BuildToolsDataWriter writer) : IBuildToolsService
{
    private readonly Action _publishToolChanged = NotificationBuses.Core.GetPublishAction<ActiveBuildToolChangedNotification>();

    public void SetActiveBuildTool(BuildToolType tool)
    {
        if (tool == reader.ActiveTool) return;

        // Must come before publishing: the notification carries no tool, so a subscriber has to
        // ask the reader and should find the new one there.
        writer.SetActiveTool(tool);
        _publishToolChanged();
    }
}

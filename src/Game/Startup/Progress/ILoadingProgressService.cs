using Korvex.Vantor.Startup.Data;

namespace Korvex.Vantor.Startup;

/// <summary>
/// The loading screen's progress bar and status text. Steps add a text while they work and remove it when done.
/// </summary>
public interface ILoadingProgressService : IService
{
    /// <param name="percentage">From 0 to 1.</param>
    void SetLoadingProgress(float percentage);

    /// <summary>Shown while no text is registered.</summary>
    void SetDefaultText(string text);

    /// <param name="locaId">The loca id.</param>
    /// <param name="dummyText">Fallback for a text that is missing or not yet loaded.</param>
    /// <param name="priority">Decides which of several texts is shown.</param>
    LoadingTextId AddLocalizedText(string locaId, string dummyText, LoadingTextPriority priority);

    void UpdateLocalizedText(LoadingTextId id, string locaId, string dummyText);

    void RemoveText(LoadingTextId id);

    /// <summary>Sets the progress within the area's section of the bar.</summary>
    void SetLoadingProgress(int completedTasksCount, int totalTasks, string gameAreaName);

    void SetDefaultTextByGameArea(string gameAreaName);

    /// <summary>Null when this start downloaded nothing.</summary>
    void SetAssetDownloadInfo(AssetDownloadInfo? assetDownloadInfo);

    LoadingTextId AddText(string text, LoadingTextPriority priority);

    void UpdateText(LoadingTextId id, string text);
}

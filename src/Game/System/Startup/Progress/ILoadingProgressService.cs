using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Vantor.Startup.Data;

namespace Korvex.Vantor.Startup;

/// <summary>The bar and the line of text of the loading screen. Steps register what they do and remove it when it is done.</summary>
public interface ILoadingProgressService : IService
{
    /// <param name="percentage">From 0 to 1.</param>
    void SetLoadingProgress(float percentage);

    /// <summary>Shown while nobody has registered a text.</summary>
    void SetDefaultText(string text);

    /// <param name="locaId">Names the text.</param>
    /// <param name="dummyText">Stands in for a text that is missing or not yet loaded.</param>
    /// <param name="priority">Decides which of several texts is shown.</param>
    LoadingTextId AddLocalizedText(string locaId, string dummyText, LoadingTextPriority priority);

    void UpdateLocalizedText(LoadingTextId id, string locaId, string dummyText);

    void RemoveText(LoadingTextId id);

    /// <summary>Moves the bar within the part of it that belongs to the area.</summary>
    void SetLoadingProgress(int completedTasksCount, int totalTasks, string gameAreaName);

    void SetDefaultTextByGameArea(string gameAreaName);

    /// <summary>Null when this start downloaded nothing.</summary>
    void SetAssetDownloadInfo(AssetDownloadInfo? assetDownloadInfo);

    LoadingTextId AddText(string text, LoadingTextPriority priority);

    void UpdateText(LoadingTextId id, string text);
}

/*
 * Turns progress and text requests from loading steps into changes of the shared data and tells
 * the screen about them over the application bus. Progress calls end in the one-argument
 * SetLoadingProgress, which stores the value and then publishes. Text calls go through ChangeText,
 * which publishes only if the visible text differs afterwards. The notifications carry no data, so
 * subscribers fetch the current value from the reader.
 */
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Startup.Data;

namespace Korvex.Vantor.Startup;

/// <inheritdoc/>
public sealed class LoadingProgressService : ILoadingProgressService
{
    private readonly LoadingProgressDataReader _reader;
    private readonly LoadingProgressDataWriter _writer;
    private readonly Action _publishPercentage;
    private readonly Action _publishText;

    public LoadingProgressService(LoadingProgressDataReader reader, LoadingProgressDataWriter writer)
    {
        (_reader, _writer) = (reader, writer);
        var bus = NotificationBuses.Application;
        _publishPercentage = bus.GetPublishAction<LoadingPercentageUpdatedNotification>();
        _publishText = bus.GetPublishAction<LoadingTextUpdatedNotification>();
    }

    public void SetLoadingProgress(float percentage)
    {
        _writer.SetLoadingProgressPercentage(percentage);
        _publishPercentage();
    }

    public void SetLoadingProgress(int completedTasksCount, int totalTasks, string gameAreaName)
    {
        // The application's own steps fill the first half of the bar and the following area the
        // second; TutorialFork holds it at one half.
        var (start, end) = gameAreaName switch
        {
            "Application" => (0f, 0.5f),
            "TutorialFork" => (0.5f, 0.5f),
            "Scenario" or "Meta" => (0.5f, 1f),
            _ => (0f, 1f),
        };
        // The cast prevents integer division, which would give 0 until the last task. For "Meta"
        // with 3 of 4 tasks done: 0.5 + 0.5 * 0.75 = 0.875.
        SetLoadingProgress(start + (end - start) * ((float)completedTasksCount / totalTasks));
    }

    public void SetDefaultText(string text) => ChangeText(() => _writer.SetLoadingProgressDefaultText(text));

    public void SetDefaultTextByGameArea(string gameAreaName) => SetDefaultText(gameAreaName switch
    {
        "Core" or "Scenario" => IsInTutorial() ? "Loading Tutorial" : "Loading Scenario",
        "Meta" => "Loading Main Menu",
        _ => "Loading App",
    });

    /// <summary>
    /// The caller must keep the returned id, since updating or removing the text requires it.
    /// </summary>
    public LoadingTextId AddText(string text, LoadingTextPriority priority)
    {
        var id = _writer.GetNextTextRegistrationId();
        ChangeText(() => _writer.RegisterLoadingProgressText(id, text, priority));
        return id;
    }

    public void UpdateText(LoadingTextId id, string text) => ChangeText(() => _writer.UpdateLoadingProgresstext(id, text));

    public void RemoveText(LoadingTextId id) => ChangeText(() => _writer.UnregisterLoadingProgressText(id));

    public LoadingTextId AddLocalizedText(string locaId, string dummyText, LoadingTextPriority priority) =>
        AddText(Translate(locaId, dummyText), priority);

    public void UpdateLocalizedText(LoadingTextId id, string locaId, string dummyText) => UpdateText(id, Translate(locaId, dummyText));

    /// <summary>
    /// Publishes nothing, so the value is seen only by code that asks the reader for it.
    /// </summary>
    public void SetAssetDownloadInfo(AssetDownloadInfo? assetDownloadInfo) => _writer.SetAssetDownloadInfo(assetDownloadInfo);

    private static bool IsInTutorial() =>
        DataReaders.Cache.Get<ITutorialDataReader>()?.IsFlagSet(TutorialBoolFlags.PracticeChallenge) ?? false;

    /// <summary>
    /// Translates once, at the time of the call. A text added before the loca reader exists keeps
    /// its fallback until UpdateLocalizedText is called for it.
    /// </summary>
    private static string Translate(string locaId, string dummyText) =>
        DataReaders.Cache.Contains<LocaDataReader>() ? DataReaders.Cache.Require<LocaDataReader>().Tr(locaId, dummyText) : dummyText;

    /// <summary>
    /// Every text change must run inside this method, because the text shown before it has to be
    /// read first. Adding a low-priority text while a high-priority one is shown, for example,
    /// publishes nothing.
    /// </summary>
    private void ChangeText(Action change)
    {
        var shown = _reader.GetLoadingProgressText();
        change();
        if (_reader.GetLoadingProgressText() != shown) _publishText();
    }
}

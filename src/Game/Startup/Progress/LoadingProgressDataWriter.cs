/*
 * Makes the changes to the data object that LoadingProgressDataReader also holds, so the next read
 * sees them. A text is kept in two places: its id in the list for its priority, and its wording in
 * the dictionary under that id. Nothing is published here; LoadingProgressService does that after
 * a change.
 */
namespace Korvex.Vantor.Startup.Data;

/// <summary>Changes what the loading screen shows; only the service holds it.</summary>
public sealed class LoadingProgressDataWriter(LoadingProgressTransientData data) : IDataWriter
{
    public void SetLoadingProgressPercentage(float percentage) => data.LoadingProgressPercentage = percentage;

    public void SetLoadingProgressDefaultText(string text) => data.LoadingProgressDefaultText = text;

    public void SetAssetDownloadInfo(AssetDownloadInfo? info) => data.AssetDownloadInfo = info;

    public void RegisterLoadingProgressText(LoadingTextId id, string text, LoadingTextPriority priority)
    {
        // Ids are appended, so the reader, which takes the first entry, keeps showing the older
        // text of a priority.
        ListOf(priority)?.Add(id);
        data.IdToProgressMapping[id] = text;
    }

    public void UnregisterLoadingProgressText(LoadingTextId id)
    {
        // The id does not carry its priority, so all three lists are tried; Remove does nothing
        // where the id is absent.
        data.IdToProgressMapping.Remove(id);
        data.HighPriorityProgressText.Remove(id);
        data.DefaultPriorityProgressText.Remove(id);
        data.LowPriorityProgressText.Remove(id);
    }

    public void UpdateLoadingProgresstext(LoadingTextId id, string newText) => data.IdToProgressMapping[id] = newText;

    /// <summary>
    /// Post-increment: the first id is 0, the next 1.
    /// </summary>
    public LoadingTextId GetNextTextRegistrationId() => new(data.LoadingTextRegistrationId++);

    private List<LoadingTextId>? ListOf(LoadingTextPriority priority) => priority switch
    {
        LoadingTextPriority.High => data.HighPriorityProgressText,
        LoadingTextPriority.Default => data.DefaultPriorityProgressText,
        LoadingTextPriority.Low => data.LowPriorityProgressText,
        _ => null,
    };
}

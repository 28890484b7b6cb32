namespace Korvex.Vantor.Startup.Data;

/// <summary>Reads the loading screen's progress and text.</summary>
public sealed class LoadingProgressDataReader(LoadingProgressTransientData data) : IDataReader
{
    /// <summary>The oldest text with the highest priority.</summary>
    public string GetLoadingProgressText() =>
        data switch
        {
            { HighPriorityProgressText: [var id, ..] } => data.IdToProgressMapping[id],
            { DefaultPriorityProgressText: [var id, ..] } => data.IdToProgressMapping[id],
            { LowPriorityProgressText: [var id, ..] } => data.IdToProgressMapping[id],
            _ => data.LoadingProgressDefaultText,
        };

    /// <summary>From 0 to 1.</summary>
    public float GetLoadingProgressPercentage() => data.LoadingProgressPercentage;

    public AssetDownloadInfo? GetAssetDownloadInfo() => data.AssetDownloadInfo;
}

namespace Korvex.Vantor.Startup.Data;

/// <summary>What the loading screen shows.</summary>
public sealed class LoadingProgressTransientData
{
    /// <summary>From 0 to 1.</summary>
    public float LoadingProgressPercentage { get; set; }

    public List<LoadingTextId> HighPriorityProgressText { get; } = [];

    public List<LoadingTextId> DefaultPriorityProgressText { get; } = [];

    public List<LoadingTextId> LowPriorityProgressText { get; } = [];

    /// <summary>Shown while no text is registered.</summary>
    public string LoadingProgressDefaultText { get; set; } = "";

    /// <summary>The id of the next registered text.</summary>
    public int LoadingTextRegistrationId { get; set; }

    public Dictionary<LoadingTextId, string> IdToProgressMapping { get; } = [];

    /// <summary>Null when this start downloaded nothing.</summary>
    public AssetDownloadInfo? AssetDownloadInfo { get; set; }
}

namespace Korvex.Vantor.Startup.Data;

/// <summary>Download statistics of a start-up. Speed in kB/s, size in MB.</summary>
public readonly record struct AssetDownloadInfo(int DownloadedAssetCount, float AverageDownloadSpeedKpbs, float TotalDownloadSizeMb);

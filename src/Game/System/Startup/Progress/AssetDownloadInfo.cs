namespace Korvex.Vantor.Startup.Data;

/// <summary>What a start had to download. Speed in kB/s, size in MB.</summary>
public readonly record struct AssetDownloadInfo(int DownloadedAssetCount, float AverageDownloadSpeedKpbs, float TotalDownloadSizeMb);

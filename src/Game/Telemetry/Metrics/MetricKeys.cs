namespace Korvex.Vantor.System.Metrics;

// The database stores each key under its member name in lower case, so renaming one starts a new series.

/// <summary>The tables of the metrics database, such as frame rates or the duration of the start-up.</summary>
public enum MetricMeasurement
{
    ContextLoading,
    ExtendedFps,
    StartupTimeWithTutorial,
    StartupTimeWithoutTutorial,
    RestFailure,
    LoadingStep,
}

/// <summary>The texts by which metrics can be grouped.</summary>
public enum MetricTag
{
    Platform,
    DeviceModel,
    DeviceOperatingSystem,
    Environment,
    UserAccountId,
    BranchName,
    LoadingStep,
    GameArea,
    SubGameArea,
    ChallengeName,
    Reason,
    NetworkReachability,
    FullVersionNumber,
    UniqueDeviceId,
    CompletedStartup,
    SessionCount,
    HaveDownloadedAssets,
    RestStatusCode,
    ExceptionCode,
    DeviceQualitySetting,
}

/// <summary>The columns that hold a metric's numbers and texts.</summary>
public enum MetricField
{
    ElapsedTime,
    Outcome,
    Network,
    BatteryLevel,
    BatteryUsage,
    FpsMin,
    FpsMax,
    FpsAverage,
    FpsStdDeviation,
    MemoryAvailable,
    MemoryAllocated,
    MemoryReserved,
    MemoryReservedUnused,
    BatchSize,
    SoftReset,
    DownloadedBundleCount,
    AverageAssetDownloadSpeedKbps,
    TotalAssetDownloadSizeMb,
    IpV4,
    IpV6,
    ExceptionMessage,
}

/// <summary>Tag values with a fixed meaning.</summary>
public static class MetricValueConstants
{
    /// <summary>Replaces an absent value: no failed step, no challenge.</summary>
    public const string NONE = "None";
}

/// <summary>Looks up the wire names of the metric keys.</summary>
public static class MetricsKeysToStringsConverter
{
    private static readonly string[] _measurements = WireNames<MetricMeasurement>();
    private static readonly string[] _tags = WireNames<MetricTag>();
    private static readonly string[] _fields = WireNames<MetricField>();

    public static string ToMetricString(this MetricMeasurement key) => _measurements[(int)key];

    public static string ToMetricString(this MetricTag key) => _tags[(int)key];

    public static string ToMetricString(this MetricField key) => _fields[(int)key];

    private static string[] WireNames<T>()
        where T : struct, Enum =>
        Array.ConvertAll(Enum.GetNames<T>(), static name => name.ToLowerInvariant());
}

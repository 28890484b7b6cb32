using Korvex.Vantor.Global.Quality.Services;

namespace Korvex.Vantor.Global.Quality.Data;

/// <summary>The detected and the applied quality level. Never stored: detection runs at every start.</summary>
public sealed class QualitySettingsTransientData
{
    public QualityLevel DeviceQualityLevel { get; set; }

    public QualityLevel CurrentQualityLevel { get; set; }

    /// <summary>Set only by a console command.</summary>
    public bool IsQualityLevelChangeBlocked { get; set; }
}

/// <summary>Tells scenes and metrics which quality level is applied, and which one was detected.</summary>
public sealed class QualitySettingsDataReader(QualitySettingsTransientData data) : IDataReader
{
    public QualityLevel GetDeviceQualityLevel() => data.DeviceQualityLevel;

    public QualityLevel GetCurrentQualityLevel() => data.CurrentQualityLevel;

    public bool IsQualityLevelChangeBlocked() => data.IsQualityLevelChangeBlocked;
}

/// <summary>Changes the quality levels. Only the service holds it.</summary>
public sealed class QualitySettingsDataWriter(QualitySettingsTransientData data)
{
    public void SetDeviceQualityLevel(QualityLevel level) => data.DeviceQualityLevel = level;

    public void SetCurrentQualityLevel(QualityLevel level) => data.CurrentQualityLevel = level;

    public void BlockQualityLevelChanges(bool block) => data.IsQualityLevelChangeBlocked = block;
}

/// <summary>Published without data on the application bus after a level was applied, even if it is the same as before.</summary>
public readonly record struct QualitySettingChangedNotification : INotification;

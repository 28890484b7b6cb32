/*
 * Applies quality levels to the engine and records which one is in force. The constructor only
 * stores the detected level; nothing reaches the engine until one of the setters is called. They
 * all pass through SetQualityLevel, where a block set by the console command stops the change.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Detects the device's quality level at construction and applies levels to the engine.</summary>
public sealed class QualitySettingsService : IQualitySettingsService
{
    private static readonly ILogger _logger = LoggerProvider.Get<QualitySettingsService>();

    private readonly Action _publishChange = NotificationBuses.Application.GetPublishAction<QualitySettingChangedNotification>();
    private readonly QualitySettingsDataWriter _dataWriter;
    private readonly QualitySettingsDataReader _dataReader;

    public QualitySettingsService(QualitySettingsDataWriter writer, QualitySettingsDataReader reader)
    {
        _dataWriter = writer;
        _dataReader = reader;
        writer.SetDeviceQualityLevel(DeviceQualityUtils.GetDeviceQualityLevel());
    }

    public void SetQualityLevel(QualityLevel level)
    {
        // A blocked call changes neither the engine nor the data, and publishes nothing.
        if (_dataReader.IsQualityLevelChangeBlocked()) return;
        Engine.Graphics.Quality.Set((int)level);
        // The level is stored before the publish, because subscribers such as
        // QualityBloomController read it back from the reader and would otherwise apply the
        // previous one.
        _dataWriter.SetCurrentQualityLevel(level);
        _publishChange();
        _logger.Info("Set Quality Level to {0}", level);
    }

    public void SetDeviceSpecificQualityLevel() => SetQualityLevel(_dataReader.GetDeviceQualityLevel());

    public void SetHighestQualityLevel() => SetQualityLevel(DeviceQualityUtils.MaxQualityLevel);

    [CheatCommand("SetQualityLevel", "Set quality Level", CheatCategories.PERFORMANCE, GameArea.Global)]
    public void ForceQualityLevel(QualityLevel level, bool blockFurtherChanges)
    {
        // An earlier block is lifted first, or SetQualityLevel would return without effect.
        // Passing false for blockFurtherChanges therefore also removes an old block.
        _dataWriter.BlockQualityLevelChanges(false);
        SetQualityLevel(level);
        _dataWriter.BlockQualityLevelChanges(blockFurtherChanges);
    }

    [CheatCommand("SetDeviceQualityLevel", "Set quality level the device uses", CheatCategories.PERFORMANCE, GameArea.Global)]
    public void SetDeviceQualityLevel(QualityLevel level) => _dataWriter.SetDeviceQualityLevel(level);
}

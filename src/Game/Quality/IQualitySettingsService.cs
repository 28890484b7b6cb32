namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Selects the graphics quality level.</summary>
public interface IQualitySettingsService : IService
{
    void SetQualityLevel(QualityLevel level);

    /// <summary>Sets the level that this device can sustain in build mode.</summary>
    void SetDeviceSpecificQualityLevel();

    /// <summary>For static views.</summary>
    void SetHighestQualityLevel();
}

/// <summary>The engine's quality presets, by index.</summary>
public enum QualityLevel
{
    VeryLow = 0,
    Low = 1,
    Mid = 2,
    High = 3,
}

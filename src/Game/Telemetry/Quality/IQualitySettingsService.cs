using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Chooses how much the picture may cost.</summary>
public interface IQualitySettingsService : IService
{
    void SetQualityLevel(QualityLevel level);

    /// <summary>What this device carries while the player builds.</summary>
    void SetDeviceSpecificQualityLevel();

    /// <summary>For views that stand still.</summary>
    void SetHighestQualityLevel();
}

/// <summary>The engine's presets by their order.</summary>
public enum QualityLevel
{
    VeryLow = 0,
    Low = 1,
    Mid = 2,
    High = 3,
}

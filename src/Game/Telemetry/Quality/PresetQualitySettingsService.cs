namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Uses the same level on every device: one below the highest in build mode.</summary>
public sealed class PresetQualitySettingsService : IQualitySettingsService
{
    public void SetQualityLevel(QualityLevel level) => Korvex.Engine.Graphics.Quality.Set((int)level);

    public void SetDeviceSpecificQualityLevel() => SetQualityLevel(QualityLevel.Mid);

    public void SetHighestQualityLevel() => SetQualityLevel(QualityLevel.High);

    public void Dispose()
    {
    }
}

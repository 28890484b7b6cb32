namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>Takes every device for an ordinary one: a step below the best while the player builds.</summary>
public sealed class PresetQualitySettingsService : IQualitySettingsService
{
    public void SetQualityLevel(QualityLevel level) => Korvex.Engine.Graphics.Quality.Set((int)level);

    public void SetDeviceSpecificQualityLevel() => SetQualityLevel(QualityLevel.Mid);

    public void SetHighestQualityLevel() => SetQualityLevel(QualityLevel.High);

    public void Dispose()
    {
    }
}

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The sky, the time of day and the post effects under which a challenge is played.</summary>
public sealed class ChallengeEnvironmentSettings
{
    private SkyProfile? _skyProfile;
    private VolumeProfile? _volumeProfile;
    private float _dayTime = 10f;
    private SkyOrbit _sunOrbit = new();
    private bool _moonEnabled = true;
    private float _moonPosition = 12f;
    private SkyOrbit _moonOrbit = new();

    public ChallengeEnvironmentSettings()
    {
    }

    public ChallengeEnvironmentSettings(SkyController sky, VolumeProfile? volumeProfile)
    {
        (_skyProfile, _volumeProfile, _dayTime) = (sky.Profile, volumeProfile, sky.DayTime);
        (_sunOrbit, _moonEnabled, _moonPosition, _moonOrbit) = (sky.SunOrbit, sky.MoonEnabled, sky.MoonPosition, sky.MoonOrbit);
    }

    public SkyProfile? Profile => _skyProfile;

    public VolumeProfile? VolumeProfile => _volumeProfile;

    /// <summary>Hours, 0 to 24.</summary>
    public float DayTime => _dayTime;

    public SkyOrbit SunOrbit => _sunOrbit;

    public bool MoonEnabled => _moonEnabled;

    /// <summary>Hours along the moon's orbit.</summary>
    public float MoonPosition => _moonPosition;

    public SkyOrbit MoonOrbit => _moonOrbit;
}

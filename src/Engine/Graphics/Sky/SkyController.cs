using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Controls the sun, moon and sky; only one is active at a time. Changes take effect in <see cref="UpdateSky"/>.</summary>
public sealed class SkyController : Component
{
    // A lower sun would cast shadows beyond the town's board.
    private const float MinLightHeight = 0.42f;
    private static readonly Vector3 _moonColor = new(0.25f, 0.32f, 0.5f);
    private static readonly HostValue<SkyController?> _current = new(static () => null);

    [Authored] private SkyProfile? _profile;
    [Authored] private float _dayTime = 10;
    [Authored] private SkyOrbit _sunOrbit = new();
    [Authored] private bool _moonEnabled;
    [Authored] private SkyOrbit _moonOrbit = new();
    [Authored] private float _moonPosition;
    [Authored] private float _floorHeight = -11;

    /// <summary>Null if there is none; the town is then lit by <see cref="SkyLight.Day"/>.</summary>
    public static SkyController? Current => _current.Value;

    /// <summary>Null for default daylight.</summary>
    public SkyProfile? Profile
    {
        get => _profile;
        set
        {
            _profile = value;
            UpdateSky();
        }
    }

    /// <summary>Hours, 0 to 24.</summary>
    public float DayTime
    {
        get => _dayTime;
        set
        {
            _dayTime = value;
            UpdateSky();
        }
    }

    public SkyOrbit SunOrbit => _sunOrbit;

    public bool MoonEnabled => _moonEnabled;

    public SkyOrbit MoonOrbit => _moonOrbit;

    /// <summary>The moon's position on its orbit, in hours; 12 is the highest point.</summary>
    public float MoonPosition => _moonPosition;

    /// <summary>The height of the backdrop on which the town's shadow falls.</summary>
    public float FloorHeight { get => _floorHeight; set => _floorHeight = value; }

    public SkyLight Light { get; private set; } = SkyLight.Day;

    /// <summary>The direction towards the shadow-casting light: the sun, or the moon after sunset.</summary>
    public Vector3 ToSun { get; private set; } = DefaultToSun;

    /// <summary>The direction towards the sun when there is no controller.</summary>
    public static Vector3 DefaultToSun { get; } = Vector3.Normalize(new Vector3(-0.64f, 0.64f, -0.42f));

    public void Setup(SkyOrbit sunOrbit, bool moonEnabled, SkyOrbit moonOrbit, float moonPosition)
    {
        (_sunOrbit, _moonEnabled, _moonOrbit, _moonPosition) = (sunOrbit, moonEnabled, moonOrbit, moonPosition);
        UpdateSky();
    }

    /// <summary>Computes the lighting for the current time of day.</summary>
    public void UpdateSky()
    {
        var light = IsMissing(_profile) ? SkyLight.Day : _profile.At(_dayTime);
        var direction = _sunOrbit.At(_dayTime);
        if (_moonEnabled && direction.Y < 0 && _moonOrbit.At(_moonPosition) is { Y: > 0 } moon)
        {
            direction = moon;
            light = SkyLight.Mix(light, light, 0);
            light.Sun = Vector3.Max(light.Sun, _moonColor);
        }

        Light = light;
        var flat = Vectors.Normalize(direction with { Y = 0 });
        ToSun = direction.Y >= MinLightHeight
            ? Vector3.Normalize(direction)
            : Vector3.Normalize(flat * MathF.Sqrt(1 - MinLightHeight * MinLightHeight) + Vector3.UnitY * MinLightHeight);
    }

    protected override void OnEnabled()
    {
        _current.Value = this;
        UpdateSky();
    }

    protected override void OnDisabled()
    {
        if (ReferenceEquals(_current.Value, this)) _current.Value = null;
    }
}

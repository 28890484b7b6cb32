using System.ComponentModel;
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Devices;

/// <summary>How the player reaches the network.</summary>
public enum Reachability
{
    None = 0,
    Carrier = 1,
    LocalNetwork = 2,
}

/// <summary>
/// What the game may ask about the machine it runs on. All values can be set, so that each can be tried; it answers as
/// the phones do for which the game was designed.
/// </summary>
public sealed class DeviceProfile
{
    public string Platform { get; set; } = "android";

    public string Model { get; set; } = "maker model";

    public string OperatingSystem { get; set; } = "Android OS 10 / API-29";

    public int ApiLevel { get; set; } = 29;

    public int SystemMemoryMegabytes { get; set; } = 6144;

    public int GraphicsMemoryMegabytes { get; set; } = 2048;

    /// <summary>Null when there is no display.</summary>
    public Vector2? NativeResolution { get; set; } = new(1920, 1080);

    /// <summary>Framebuffer pixels of the window.</summary>
    public Vector2 ScreenSize { get; set; } = new(1600, 900);

    /// <summary>Pixels, origin bottom-left; null means the whole window.</summary>
    public Rect? SafeArea { get; set; }

    /// <summary>0 when unknown.</summary>
    public float DotsPerInch { get; set; }

    /// <summary>Height of the display's current resolution, which is not the window's.</summary>
    public int DisplayHeight { get; set; } = 1080;

    /// <summary>-1 is uncapped.</summary>
    public int TargetFrameRate { get; set; } = -1;

    /// <summary>Seconds; -1 never, -2 as the system likes.</summary>
    public int SleepTimeout { get; set; } = -2;

    public Reachability Reachability { get; set; } = Reachability.LocalNetwork;

    public bool IsWifiOn { get; set; } = true;

    /// <summary>False when the switch refuses to move.</summary>
    public bool CanSwitchWifi { get; set; } = true;

    /// <summary>0 to 1, -1 when unknown.</summary>
    public float BatteryLevel { get; set; } = -1;

    public Vector3 Acceleration { get; set; } = new(0, -1, 0);

    /// <summary>The proof of this installation's account; sent to the game's backend alone and never logged.</summary>
    public string LoginSecret { get; set; } = "";

    /// <summary>Tells installations apart in telemetry; says nothing about the account.</summary>
    public string TelemetryId { get; set; } = "";

    /// <summary>Sets a value by its name here, as written on a command line. False when there is none or it means nothing.</summary>
    public bool TrySet(string name, string value)
    {
        if (GetType().GetProperty(name) is not { CanWrite: true } property) return false;
        try
        {
            property.SetValue(this, TypeDescriptor.GetConverter(property.PropertyType).ConvertFromInvariantString(value));
            return true;
        }
        catch (Exception exception) when (exception is ArgumentException or FormatException or NotSupportedException)
        {
            return false;
        }
    }
}

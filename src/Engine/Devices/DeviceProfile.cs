using System.ComponentModel;
using System.Numerics;

namespace Korvex.Engine.Devices;

/// <summary>The type of network connection.</summary>
public enum Reachability
{
    None = 0,
    Carrier = 1,
    LocalNetwork = 2,
}

/// <summary>
/// The device properties that the game can query. All are settable for testing; the defaults mimic the phones for which the game
/// was designed.
/// </summary>
public sealed class DeviceProfile
{
    /// <summary>"linux", "windows", "osx", "android" or "ios".</summary>
    public string Platform { get; set; } = "android";

    public string Model { get; set; } = "maker model";

    public string OperatingSystem { get; set; } = "Android OS 10 / API-29";

    /// <summary>The display name of the user's country or region.</summary>
    public string Region { get; set; } = "Unknown";

    /// <summary>The version of a phone's system interface; -1 on other devices.</summary>
    public int ApiLevel { get; set; } = -1;

    public int SystemMemoryMegabytes { get; set; } = 6144;

    /// <summary>-1 when unknown, as for chips that share the system's memory; 0 when there is no graphics hardware.</summary>
    public int GraphicsMemoryMegabytes { get; set; } = -1;

    /// <summary>A phone's display in pixels, which suggests how strong it is. Null on other devices.</summary>
    public Vector2? NativeResolution { get; set; }

    /// <summary>The window's size in framebuffer pixels.</summary>
    public Vector2 ScreenSize { get; set; } = new(1600, 900);

    /// <summary>Pixels, origin bottom-left; null means the whole window.</summary>
    public Rect? SafeArea { get; set; }

    /// <summary>0 when unknown.</summary>
    public float DotsPerInch { get; set; }

    /// <summary>The height of the display (not the window), in pixels.</summary>
    public int DisplayHeight { get; set; } = 1080;

    /// <summary>-1 is uncapped.</summary>
    public int TargetFrameRate { get; set; } = -1;

    /// <summary>Seconds; -1 means never, -2 uses the system setting.</summary>
    public int SleepTimeout { get; set; } = -2;

    public Reachability Reachability { get; set; } = Reachability.LocalNetwork;

    public bool IsWifiOn { get; set; } = true;

    /// <summary>False if requests to switch Wi-Fi on or off should fail.</summary>
    public bool CanSwitchWifi { get; set; } = true;

    /// <summary>0 to 1, -1 when unknown.</summary>
    public float BatteryLevel { get; set; } = -1;

    public Vector3 Acceleration { get; set; } = new(0, -1, 0);

    /// <summary>The credential of this installation's account. Sent only to the game's backend and never logged.</summary>
    public string LoginSecret { get; set; } = "";

    /// <summary>Identifies the installation in telemetry; unrelated to the account.</summary>
    public string TelemetryId { get; set; } = "";

    /// <summary>Sets a property by name from a command-line string. Returns false for an unknown name or an invalid value.</summary>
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

using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>Switches the Wi-Fi flag of the device profile. The computer's real network is not touched.</summary>
public static class CheatWifiConnection
{
    [CheatCommand("SetWifiMode", "Turns the wifi connection on/off. Only available on Debug", "", GameArea.Global)]
    public static string SetWifiMode(bool toggle)
    {
        var device = Machine.Device;
        if (device.IsWifiOn == toggle) return toggle ? "Wifi was already enabled" : "Wifi was already disabled";
        if (!device.CanSwitchWifi) return toggle ? "WARNING: Wifi is still disabled" : "WARNING: Wifi is still enabled";

        device.IsWifiOn = toggle;
        return toggle ? "Wifi has been enabled" : "Wifi has been disabled";
    }
}

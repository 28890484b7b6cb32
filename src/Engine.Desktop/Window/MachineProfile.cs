using System.Globalization;
using System.Runtime.InteropServices;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Devices;
using static SDL.SDL3;

namespace Korvex.Engine.Desktop;

/// <summary>Fills the device profile from this machine; needs the window's GL context. Values that only phones have keep their defaults.</summary>
internal sealed class MachineProfile
{
    private const double BatteryIntervalSeconds = 60;
    private const string FirmwareFolder = "/sys/devices/virtual/dmi/id/";

    private readonly DeviceProfile _device;
    private double _nextBatteryCheck;
    private int _batteryPercent = -1;

    public MachineProfile(DeviceProfile device)
    {
        _device = device;
        device.Platform = OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "linux";
        device.Model = ReadModel() ?? $"Desktop {RuntimeInformation.OSArchitecture}";
        device.OperatingSystem = RuntimeInformation.OSDescription;
        device.Region = RegionInfo.CurrentRegion.DisplayName;
        if (SDL_GetSystemRAM() is > 0 and var memory) device.SystemMemoryMegabytes = memory;
        if (Gl.VideoMemory(static name => SDL_GL_ExtensionSupported(name)) is { } videoMemory) device.GraphicsMemoryMegabytes = videoMemory;
    }

    /// <summary>Call every frame; the system is asked once a minute.</summary>
    public unsafe void UpdateBattery(double seconds)
    {
        if (seconds < _nextBatteryCheck) return;
        _nextBatteryCheck = seconds + BatteryIntervalSeconds;
        int percent;
        SDL_GetPowerInfo(null, &percent);
        if (percent == _batteryPercent) return;
        _batteryPercent = percent;
        _device.BatteryLevel = percent < 0 ? -1 : percent / 100f;
    }

    /// <summary>Maker and product name from the firmware; null where Linux does not publish them, and on other systems.</summary>
    private static string? ReadModel()
    {
        if (!File.Exists(FirmwareFolder + "product_name")) return null;
        try
        {
            return $"{File.ReadAllText(FirmwareFolder + "sys_vendor").Trim()} {File.ReadAllText(FirmwareFolder + "product_name").Trim()}";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

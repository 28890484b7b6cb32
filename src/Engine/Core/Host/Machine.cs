using Korvex.Engine.Devices;

namespace Korvex.Engine;

/// <summary>The machine that the program runs on: a static facade over the running host's services, like <see cref="Time"/>.</summary>
public static class Machine
{
    public static DeviceProfile Device => EngineHost.Current.Services.Device;

    public static DataFolders Folders => EngineHost.Current.Services.Folders;

    public static IPreferenceStore Preferences => EngineHost.Current.Services.Preferences;

    public static IClipboard Clipboard => EngineHost.Current.Services.Clipboard;

    public static ITextEntry TextEntry => EngineHost.Current.Services.TextEntry;
}

using Korvex.Engine.Content;
using Korvex.Engine.Devices;
using Korvex.Engine.Input;

namespace Korvex.Engine;

/// <summary>What the host is given from outside: the same game runs with a window's or a test's.</summary>
public sealed record EngineServices(
    BuildFlavour Flavour,
    DeviceProfile Device,
    DataFolders Folders,
    IPreferenceStore Preferences,
    IInputSource Input,
    IClipboard Clipboard,
    ITextEntry TextEntry,
    IEngineLog Log)
{
    /// <summary>The authored content; nothing unless given.</summary>
    public ContentCatalogue Catalogue { get; init; } = ContentCatalogue.Empty();

    /// <summary>Scenes written in code; null means those of the content.</summary>
    public ISceneSource? Scenes { get; init; }

    /// <summary>Null on a host that opens no links.</summary>
    public IBrowser? Browser { get; init; }

    /// <summary>Where the clock begins; the real time unless a test says otherwise.</summary>
    public DateTimeOffset StartTime { get; init; } = DateTimeOffset.UtcNow;

    public TimeZoneInfo TimeZone { get; init; } = TimeZoneInfo.Local;
}

using Korvex.Engine.Content;
using Korvex.Engine.Devices;
using Korvex.Engine.Input;

namespace Korvex.Engine;

/// <summary>The host's injected dependencies, so that the same game runs in a window or in a test.</summary>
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
    /// <summary>The authored content; empty by default.</summary>
    public ContentCatalogue Catalogue { get; init; } = ContentCatalogue.Empty();

    /// <summary>Scenes defined in code; null to load scenes from content.</summary>
    public ISceneSource? Scenes { get; init; }

    /// <summary>Null on a host that opens no links.</summary>
    public IBrowser? Browser { get; init; }

    /// <summary>The clock's initial time; the real time unless a test overrides it.</summary>
    public DateTimeOffset StartTime { get; init; } = DateTimeOffset.UtcNow;

    public TimeZoneInfo TimeZone { get; init; } = TimeZoneInfo.Local;
}

using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Library.IO.Engine;

/// <summary>Reads a built-in text resource once and hands out the same bytes from then on.</summary>
public sealed class ResourceFileLoader : IDataLoader
{
    private byte[]? _cachedFile;

    /// <summary>Put before the name as it stands, so it ends in a slash.</summary>
    public string ResourcePath { get; set; } = "";

    /// <summary>May come from a stored setting: a name that would lead elsewhere finds nothing.</summary>
    public string FileName { get; set; } = "";

    public byte[]? GetData() => _cachedFile is { Length: > 0 } ? _cachedFile : LoadFile();

    public byte[]? LoadFile()
    {
        var leadsElsewhere = FileName.AsSpan().ContainsAny('/', '\\') || FileName.Contains("..");
        return _cachedFile = leadsElsewhere
            ? null
            : EngineHost.Current.Assets.LoadResource<TextAsset>(ResourcePath + FileName)?.Bytes;
    }
}

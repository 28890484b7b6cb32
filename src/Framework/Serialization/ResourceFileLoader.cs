using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Library.IO.Engine;

/// <summary>Reads a built-in text resource once and caches its bytes.</summary>
public sealed class ResourceFileLoader : IDataLoader
{
    private byte[]? _cachedFile;

    /// <summary>Prepended to the file name verbatim, so it must end with a slash.</summary>
    public string ResourcePath { get; set; } = "";

    /// <summary>May come from a stored setting, so a name that escapes the folder is treated as not found.</summary>
    public string FileName { get; set; } = "";

    public byte[]? GetData() => _cachedFile is { Length: > 0 } ? _cachedFile : LoadFile();

    public byte[]? LoadFile()
    {
        var leadsElsewhere = FileName.AsSpan().ContainsAny('/', '\\') || FileName.Contains("..");
        return _cachedFile = leadsElsewhere
            ? null
            : App.Assets.LoadResource<TextAsset>(ResourcePath + FileName)?.Bytes;
    }
}

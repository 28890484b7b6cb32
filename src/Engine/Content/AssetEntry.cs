using System.Security.Cryptography;
using System.Text;

namespace Korvex.Engine.Content;

/// <summary>One file of the catalogue.</summary>
public sealed class AssetEntry
{
    internal AssetEntry(string path, string fullPath)
    {
        Path = path;
        FullPath = fullPath;
        Name = global::System.IO.Path.GetFileNameWithoutExtension(path);
        Extension = global::System.IO.Path.GetExtension(path).ToLowerInvariant();
        Address = Name;
        Id = new Guid(SHA256.HashData(Encoding.UTF8.GetBytes(path)).AsSpan(0, 16)).ToString("N");
    }

    /// <summary>Relative to the content folder, with forward slashes.</summary>
    public string Path { get; }

    public string FullPath { get; }

    /// <summary>The file name without its extension.</summary>
    public string Name { get; }

    /// <summary>The lower-case extension, including the dot.</summary>
    public string Extension { get; }

    /// <summary>
    /// The key by which content and code reference the asset: the file name, unless its header or `assets.yaml` overrides it.
    /// </summary>
    public string Address { get; internal set; }

    public IReadOnlyList<string> Labels { get; internal set; } = [];

    /// <summary>The labels declared in the file itself, not in `assets.yaml`.</summary>
    internal IReadOnlyList<string> OwnLabels { get; set; } = [];

    /// <summary>A hash of the path, so it is the same on every machine.</summary>
    public string Id { get; }

    /// <summary>The type name declared in a data asset's file; null for other files.</summary>
    public string? TypeName { get; internal set; }

    /// <summary>The file's entry in the folder's `assets.yaml`, which holds its import settings.</summary>
    internal ContentNode? Settings { get; set; }

    public override string ToString() => $"content/{Path}";
}

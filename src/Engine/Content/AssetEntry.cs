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
        Ending = global::System.IO.Path.GetExtension(path).ToLowerInvariant();
        Address = Name;
        Id = new Guid(SHA256.HashData(Encoding.UTF8.GetBytes(path)).AsSpan(0, 16)).ToString("N");
    }

    /// <summary>Below the content folder, with slashes.</summary>
    public string Path { get; }

    public string FullPath { get; }

    /// <summary>The file's name without its ending.</summary>
    public string Name { get; }

    /// <summary>Lower case, with its dot.</summary>
    public string Ending { get; }

    /// <summary>By which content and code name the asset; the file's name unless its head or the folder's list says otherwise.</summary>
    public string Address { get; internal set; }

    public IReadOnlyList<string> Labels { get; internal set; } = [];

    /// <summary>Those that stand in the file itself, not in the folder's list.</summary>
    internal IReadOnlyList<string> OwnLabels { get; set; } = [];

    /// <summary>Made from the path, so that it is the same on every machine.</summary>
    public string Id { get; }

    /// <summary>The kind of a data asset as written in its file; null for other files.</summary>
    public string? TypeName { get; internal set; }

    /// <summary>What the folder's `assets.yaml` says of this file besides address and labels.</summary>
    internal ContentNode? Settings { get; set; }

    public override string ToString() => $"content/{Path}";
}

using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Loads one file type. Implementations with a parameterless constructor are discovered automatically.</summary>
public interface IAssetLoader
{
    /// <summary>Lower-case file extensions, including the dot.</summary>
    IReadOnlyList<string> Extensions { get; }

    /// <summary>True for YAML files, whose header may specify an address and labels.</summary>
    bool IsYaml => false;

    /// <summary>The default address of a file. Auxiliary files that share a name with another file keep their extension.</summary>
    string AddressOf(string fileName) => Path.GetFileNameWithoutExtension(fileName);

    /// <summary>
    /// Creates the asset. Errors go to <see cref="AssetFile.Report(string)"/>; returns null if nothing is usable. The headless
    /// content check calls this too.
    /// </summary>
    EngineObject? Load(AssetFile file);

    /// <summary>
    /// True if <see cref="Load"/> needs only this file, so that it can be prefetched on a background thread. A file that reports
    /// errors there is loaded again on the main thread.
    /// </summary>
    bool IsIndependent(AssetEntry entry) => false;

    /// <summary>Converts the asset to another type, such as a texture to a sprite. Null if there is no such conversion.</summary>
    object? As(EngineObject asset, Type wanted) => null;
}

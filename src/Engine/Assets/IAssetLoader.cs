using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>
/// Reads one kind of file. Every class of the program that implements it and has a constructor without parameters takes
/// part; nothing has to be registered.
/// </summary>
public interface IAssetLoader
{
    /// <summary>File endings in lower case, with their dot.</summary>
    IReadOnlyList<string> Endings { get; }

    /// <summary>The files are YAML, whose top may name address and labels.</summary>
    bool IsWritten => false;

    /// <summary>The address of a file that names no other. Files that only serve others of the same name keep their ending.</summary>
    string AddressOf(string fileName) => Path.GetFileNameWithoutExtension(fileName);

    /// <summary>
    /// Makes the asset. Faults go to <see cref="AssetFile.Report(string)"/>; null when nothing useful is left. The content check
    /// calls the same method, without a window.
    /// </summary>
    EngineObject? Load(AssetFile file);

    /// <summary>
    /// True when <see cref="Load"/> needs nothing but this file, so that it may run on another thread before the asset is wanted.
    /// What it reports there is read again in turn.
    /// </summary>
    bool IsIndependent(AssetEntry entry) => false;

    /// <summary>The same asset as another type, for instance a picture as a sprite. Null when it cannot be that.</summary>
    object? As(EngineObject asset, Type wanted) => null;
}

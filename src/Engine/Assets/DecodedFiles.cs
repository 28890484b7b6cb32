using System.Collections.Concurrent;

namespace Korvex.Engine.Assets;

/// <summary>
/// Keeps what was decoded from files, for programs that start many hosts in one process. Only immutable results belong here: they
/// reach every later host. A changed file is decoded again.
/// </summary>
public sealed class DecodedFiles
{
    private readonly ConcurrentDictionary<(string Path, Type Type), (Version Version, object Result)> _results = new();

    /// <param name="path">The full path.</param>
    /// <param name="decode">Reads the file.</param>
    /// <param name="isShareable">Says whether a result is immutable; all are by default.</param>
    internal T Get<T>(string path, Func<T> decode, Func<T, bool>? isShareable = null)
        where T : notnull
    {
        // Taken before reading, so that a file that changes meanwhile does not pass for its new version.
        var version = Version.Of(path);
        if (_results.TryGetValue((path, typeof(T)), out var known) && known.Version == version) return (T)known.Result;
        var result = decode();
        if (isShareable?.Invoke(result) ?? true) _results[(path, typeof(T))] = (version, result);
        return result;
    }

    private readonly record struct Version(DateTime WrittenAt, long Length)
    {
        public static Version Of(string path) => new FileInfo(path) is { Exists: true } file ? new(file.LastWriteTimeUtc, file.Length) : default;
    }
}

namespace Korvex.Engine;

/// <summary>
/// Files the player cares about: written beside and then renamed, so that a crash leaves the old or the new one, and
/// set aside when they cannot be read, never overwritten.
/// </summary>
public static class SafeFile
{
    /// <param name="path">Missing folders are made.</param>
    /// <param name="bytes">The whole new content.</param>
    /// <param name="onlyForOwner">No other user of the computer may read it.</param>
    /// <param name="durable">Waits for the disk, so that a loss of power cannot leave an empty file. Costs milliseconds.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool onlyForOwner = false, bool durable = false)
    {
        var beside = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (onlyForOwner && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(beside);
        using (var stream = new FileStream(beside, options))
        {
            stream.Write(bytes);
            if (durable) stream.Flush(flushToDisk: true);
        }

        File.Move(beside, path, overwrite: true);
    }

    /// <summary>Renames a damaged file and reports where it went.</summary>
    public static void SetAside(string path, string reason)
    {
        var aside = $"{path}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        File.Move(path, aside);
        EngineLog.Error($"'{Path.GetFileName(path)}' cannot be read ({reason}). It is kept as '{Path.GetFileName(aside)}' and defaults are used.");
    }
}

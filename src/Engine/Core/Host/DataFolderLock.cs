namespace Korvex.Engine;

/// <summary>
/// Reserves a data folder for one running program. The operating system releases the lock when the process ends, however it
/// ends, so a crash leaves nothing to clean up.
/// </summary>
public static class DataFolderLock
{
    /// <summary>Enough to start, and to save and submit a few designs.</summary>
    private const int NeededBytes = 4 << 20;

    /// <summary>Null when another program holds the folder. Throws when the folder cannot be written or its disk is full.</summary>
    public static IDisposable? TryAcquire(DataFolders folders)
    {
        var path = folders.InPersistent("lock");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        // Throws for a read-only folder whose lock file can still be opened.
        File.Create(Path.Combine(folders.Persistent, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
        FileStream file;
        try
        {
            file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }

        try
        {
            // Real bytes, because a full disk still accepts empty files and the free space does not show a quota.
            file.Write(new byte[NeededBytes]);
            file.SetLength(0);
            return file;
        }
        catch
        {
            file.SetLength(0);
            file.Dispose();
            throw;
        }
    }
}

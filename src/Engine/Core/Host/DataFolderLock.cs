namespace Korvex.Engine;

/// <summary>
/// Reserves a data folder for one running program. The operating system releases the lock when the process ends, however it
/// ends, so a crash leaves nothing to clean up.
/// </summary>
public static class DataFolderLock
{
    /// <summary>Null when another program holds the folder. Throws when the folder cannot be written.</summary>
    public static IDisposable? TryAcquire(DataFolders folders)
    {
        var path = folders.InPersistent("lock");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        // Throws for a read-only folder whose lock file can still be opened.
        File.Create(Path.Combine(folders.Persistent, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }
    }
}

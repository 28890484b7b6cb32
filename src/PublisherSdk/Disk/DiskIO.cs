namespace ZRQ;

public static partial class SDK
{
    /// <summary>The file system as the SDK uses it. A game can supply its own through the config; failures are thrown.</summary>
    public interface IDiskIO
    {
        /// <summary>True for a file or a folder.</summary>
        bool PathExists(string path);

        /// <summary>Deletes a file. A missing path is not an error, here or in the other deleting, listing and moving methods.</summary>
        void Delete(string path);

        void DeleteDirectory(string path, bool recursive);
        void CreateDirectory(string path);
        List<string> ListDirectories(string path);
        List<string> ListFiles(string path);

        /// <summary>Moves a file or folder to a path that does not exist yet.</summary>
        void Move(string sourcePath, string targetPath);

        Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share);

        /// <summary>Atomically renames a file, overwriting the target if it exists.</summary>
        void Replace(string sourcePath, string targetPath);
    }

    /// <summary>The operating system's file system. New files are private to the user, because they include the token key.</summary>
    public class DiskIODefault : IDiskIO
    {
        public bool PathExists(string path) => Path.Exists(path);

        public void Delete(string path)
        {
            if (PathExists(path)) File.Delete(path);
        }

        public void DeleteDirectory(string path, bool recursive)
        {
            if (PathExists(path)) Directory.Delete(path, recursive);
        }

        public void CreateDirectory(string path)
        {
            if (!PathExists(path)) Directory.CreateDirectory(path);
        }

        public List<string> ListDirectories(string path) => PathExists(path) ? [.. Directory.GetDirectories(path)] : [];

        public List<string> ListFiles(string path) => PathExists(path) ? [.. Directory.GetFiles(path)] : [];

        public void Move(string sourcePath, string targetPath)
        {
            if (File.Exists(sourcePath)) File.Move(sourcePath, targetPath);
            else if (Directory.Exists(sourcePath)) Directory.Move(sourcePath, targetPath);
        }

        public virtual Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share)
        {
            var options = new FileStreamOptions { Mode = mode, Access = access, Share = share };
            var mayCreate = mode is not (FileMode.Open or FileMode.Truncate);
            if (mayCreate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            return new FileStream(path, options);
        }

        public void Replace(string sourcePath, string targetPath) => File.Move(sourcePath, targetPath, overwrite: true);
    }
}

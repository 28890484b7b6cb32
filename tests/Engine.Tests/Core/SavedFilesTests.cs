/*
 * Covers what the engine stores on disk: the lock on the data folder, the preferences file, the
 * installation's identity and the check on file names. Each test gets its own temporary folder,
 * since xUnit creates a new instance per test, and Dispose deletes it with its contents. The
 * preference tests write through one FilePreferences and read back through a new one on the same
 * path, so that they see the file and not values held in memory.
 */
using Korvex.Engine.Devices;

namespace Korvex.Engine.Tests;

public sealed class SavedFilesTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("saved-");

    private string Path => global::System.IO.Path.Combine(_folder.FullName, "preferences.json");

    public void Dispose() => _folder.Delete(true);

    [Fact]
    public void A_data_folder_serves_one_program_at_a_time()
    {
        using var test = new TestHost();
        var folders = test.Host.Services.Folders;

        using (var first = DataFolderLock.TryAcquire(folders))
        {
            Assert.NotNull(first);
            // The folder is refused while the first lock is held; leaving the using block releases
            // it, and the next attempt succeeds.
            Assert.Null(DataFolderLock.TryAcquire(folders));
        }

        using var next = DataFolderLock.TryAcquire(folders);
        Assert.NotNull(next);
    }

    [Fact]
    public void Preferences_are_on_the_disk_at_the_end_of_the_frame_that_changed_them()
    {
        using var host = new TestHost(change: s => s with { Preferences = new FilePreferences(Path) });
        var preferences = EngineHost.Current.Services.Preferences;
        // An empty string is a stored value, unlike a missing key: Has gives true and Get gives
        // "", where the deleted key gives false and null.
        preferences.Set("music", "");
        preferences.Set("gone", "x");
        preferences.Delete("gone");
        host.Run();

        var again = new FilePreferences(Path);
        Assert.Equal((true, "", false, null), (again.Has("music"), again.Get("music"), again.Has("gone"), again.Get("gone")));
        // The second frame changes no preference and must therefore leave the file unwritten,
        // which its unchanged write time shows.
        var written = File.GetLastWriteTimeUtc(Path);
        host.Run();
        Assert.Equal(written, File.GetLastWriteTimeUtc(Path));
    }

    [Fact]
    public void A_failed_write_is_reported_once_and_retried()
    {
        using var host = new TestHost(change: s => s with { Preferences = new FilePreferences(Path) });
        // A directory at the file's path makes the write fail. The change stays pending over three
        // frames, yet one error is logged.
        var blocker = Directory.CreateDirectory(Path);
        EngineHost.Current.Services.Preferences.Set("music", "off");
        host.Run(3);
        Assert.Single(host.Log.Errors);
        // GetFiles does not list the blocking directory, so an empty result means that the failed
        // attempts left no partial file behind.
        Assert.Empty(_folder.GetFiles());

        blocker.Delete();
        host.Run();

        Assert.Equal("off", new FilePreferences(Path).Get("music"));
    }

    /// <summary>
    /// The cases are JSON cut off in the middle of a string, valid JSON that holds no object, and a
    /// file without content.
    /// </summary>
    [Theory]
    [InlineData("{ \"music\": \"o")]
    [InlineData("null")]
    [InlineData("")]
    public void A_damaged_file_is_set_aside_and_defaults_are_used(string damaged)
    {
        using var host = new TestHost();
        File.WriteAllText(Path, damaged);

        var preferences = new FilePreferences(Path);
        preferences.Set("music", "on");
        preferences.Flush();

        Assert.Equal("on", new FilePreferences(Path).Get("music"));
        var aside = Assert.Single(_folder.GetFiles("*.damaged-*"));
        // The damaged content must survive unchanged under the new name, even though a fresh file
        // has been written in its place.
        Assert.Equal(damaged, File.ReadAllText(aside.FullName));
        Assert.Contains(host.Log.Lines, static l => l.Kind == LogKind.Error);
    }

    [Fact]
    public void An_installation_keeps_a_separate_login_secret_and_telemetry_id()
    {
        var folders = new DataFolders(_folder.FullName, _folder.FullName);
        var (first, second) = (new DeviceProfile(), new DeviceProfile());
        Installation.Identify(first, folders);
        // The second call finds what the first one stored in the folder, so both profiles must end
        // up with equal values.
        Installation.Identify(second, folders);

        Assert.True(first.LoginSecret.Length >= 8);
        Assert.NotEqual(first.LoginSecret, first.TelemetryId);
        Assert.Equal((first.LoginSecret, first.TelemetryId), (second.LoginSecret, second.TelemetryId));
        // Unix file modes do not exist on Windows; elsewhere the files must be readable and
        // writable by their owner alone.
        if (!OperatingSystem.IsWindows())
            Assert.All(_folder.GetFiles(), static f => Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, f.UnixFileMode));
    }

    /// <summary>
    /// Covers a climb at the start, a climb hidden behind a subfolder, backslashes, which are
    /// ordinary name characters on Unix, an absolute path and an empty name.
    /// </summary>
    [Theory]
    [InlineData("../other")]
    [InlineData("a/../../other")]
    [InlineData("a\\..\\..\\other")]
    [InlineData("/etc/passwd")]
    [InlineData("")]
    public void Paths_that_escape_their_folder_are_rejected(string name) =>
        Assert.Throws<ArgumentException>(() => DataFolders.Join(_folder.FullName, name));
}

/*
 * Checks how FileIO turns logical files and relative names into paths, and how its disk operations
 * report their outcome. Path lookups throw on a bad name, while reads, writes and folder
 * operations return a status that the tests inspect. Tests of failures first write through the
 * normal disk and then assign a FaultyDisk to DiskIO, whose callback runs during the next write.
 * The last test uses that callback to look at the path locks from inside a write.
 */
namespace ZRQ.Tests;

public sealed class FileTests : SdkTest
{
    /// <summary>
    /// Created on first use and then kept for the test, so a DiskIO assigned in one statement still
    /// applies in the next.
    /// </summary>
    private FileIO Files => field ??= Create().FileIO;

    /// <summary>
    /// The context id becomes a folder for PlayerData only: "main" gives "vantor/main/playerData",
    /// and an empty id adds no segment. The other files are shared between contexts.
    /// </summary>
    [Theory]
    [InlineData(FileIO.FilePath.PlayerData, "main", "vantor/main/playerData")]
    [InlineData(FileIO.FilePath.PlayerData, "", "vantor/playerData")]
    [InlineData(FileIO.FilePath.LegalCache, "main", "vantor/legal")]
    [InlineData(FileIO.FilePath.SessionId, "main", "vantor/sessionId")]
    [InlineData(FileIO.FilePath.AchievementsImagedata, "main", "vantor/achievements/imagedata")]
    public void Only_player_files_have_a_context_folder(FileIO.FilePath file, string contextId, string expected) =>
        Assert.Equal(PathOf("Tivane/" + expected), Create(contextId: contextId).FileIO.GetPath(file));

    [Fact]
    public void Feature_folders_default_to_the_root()
    {
        // A name that begins with two dots is allowed as long as no segment is exactly "..".
        Assert.Equal(PathOf("Tivane/cloudsaves/..a/b.sav"), Files.GetCloudSavesPath("..a/b.sav"));
        Assert.Equal(PathOf("Tivane/vantor/mods/Subscribed/m"), Files.GetModsPath("m", Mods.LocalType.Subscribed));
    }

    /// <summary>
    /// The second name leaves the folder only once its segments are resolved. The third resolves to
    /// a sibling whose name starts with "cloudsaves", which a prefix comparison without a trailing
    /// separator would let through. The last is rooted, and Path.Combine would drop the base folder
    /// for it.
    /// </summary>
    [Theory]
    [InlineData("..")]
    [InlineData("a/../../b")]
    [InlineData("../cloudsaves2/b")]
    [InlineData("/etc/passwd")]
    public void Names_cannot_leave_their_folder(string name)
    {
        Assert.Throws<ArgumentException>(() => Files.GetPath(name));
        Assert.Throws<ArgumentException>(() => Files.GetAchievementsPath(name));
        Assert.Throws<ArgumentException>(() => Files.GetCloudSavesPath(name));
        Assert.Throws<ArgumentException>(() => Files.GetModsPath(name, Mods.LocalType.Unmanaged));
        // ReadJSON turns the same rejection into a failed status instead of throwing.
        Assert.Contains("outside", Files.ReadJSON(name, out object? _).Message);
    }

    [Fact]
    public void Writes_replace_and_appends_need_an_existing_file()
    {
        const FileIO.FilePath file = FileIO.FilePath.AchievementsImagedata;
        Assert.Equal(FileIO.DiskIOError.FileNotFound, Files.ReadText(file, out _).ErrorCode);
        Assert.Equal(FileIO.DiskIOError.Error, Files.Append(file, "x").ErrorCode);

        Files.Write(file, "abcdef");
        // The second text is shorter on purpose: if the write did not replace the whole file,
        // "def" would be left at the end.
        Files.Write(file, "abc");
        Files.Append(file, "é");

        Assert.True(Files.ReadText(file, out var text).Success);
        Assert.Equal("abcé", text);
    }

    /// <summary>
    /// An empty file counts as a successful read with no value, whereas JSON that breaks off is a
    /// failure.
    /// </summary>
    [Theory]
    [InlineData("", true, null)]
    [InlineData("""["a"]""", true, "a")]
    [InlineData("""["a",""", false, null)]
    public void Reads_json(string content, bool success, string? expected)
    {
        Files.Write(FileIO.FilePath.LegalCache, content);

        // The relative name resolves to the same file as FilePath.LegalCache, which was written
        // above.
        Assert.Equal(success, Files.ReadJSON("vantor/legal", out List<string>? list).Success);
        Assert.Equal(expected, list?.Single());
    }

    [Theory]
    [InlineData(true, Error.InternalError.DiskFullError)]
    [InlineData(false, Error.InternalError.DiskPermissionError)]
    public void A_failed_write_names_its_cause_and_keeps_the_old_content(bool diskFull, Error.InternalError expected)
    {
        Files.Write(FileIO.FilePath.LegalCache, "old");
        // The disk is swapped only after "old" has been stored, so that the failing write has
        // content to lose.
        Files.DiskIO = diskFull ? FaultyDisk.Full() : new FaultyDisk(() => throw new UnauthorizedAccessException());

        var status = Files.Write(FileIO.FilePath.LegalCache, "new");

        Assert.Equal((false, expected), (status.Success, FileIO.ConvertInternalFileError(status.ErrorCode)));
        Files.ReadText(FileIO.FilePath.LegalCache, out var text);
        Assert.Equal("old", text);
    }

    [Fact]
    public void Manages_folders_and_tolerates_missing_paths()
    {
        Assert.True(Files.Delete(PathOf("missing/file")).Success);
        // A missing folder lists as empty and still succeeds; a path that names a file is a
        // failure, as asserted further down.
        Assert.True(Files.ListFiles(PathOf("missing"), out var none).Success);
        Assert.Empty(none);

        Files.CreateDirectory(PathOf("a/inner"));
        Files.WriteJSON(PathOf("a/file"), 1);
        Files.Move(PathOf("a"), PathOf("b"));
        // The stream stays open during the listing: a file that is still being written must not
        // show up among the finished ones.
        using (Files.CreateWriteStream(PathOf("b/unfinished")))
        {
            Files.ListFiles(PathOf("b"), out var files);
            Files.ListDirectories(PathOf("b"), out var folders);
            Assert.Equal([PathOf("b/file"), PathOf("b/inner")], files.Concat(folders));
        }

        Assert.False(Files.ListDirectories(PathOf("b/file"), out _).Success);
        // The folder still has content, so deletion without recursion has to fail and leave it for
        // the next call.
        Assert.False(Files.DeleteDirectory(PathOf("b"), recursive: false).Success);
        Assert.True(Files.DeleteDirectory(PathOf("b"), recursive: true).Success);
        Assert.False(Files.PathExists(PathOf("b")));
    }

    [Fact]
    public void A_write_holds_the_lock_of_its_own_path_only()
    {
        // Locks are looked up by exact path, so names that differ only in case have separate
        // locks. Both are fetched beforehand to be observed from within the write.
        var own = InternalContext.DiskFileLocks.FetchLock(PathOf("b"));
        var other = InternalContext.DiskFileLocks.FetchLock(PathOf("B"));
        (int, int)? duringWrite = null;
        Files.DiskIO = new FaultyDisk(() =>
        {
            // A count of 0 means that the lock is taken and 1 that it is free, so (0, 1) shows
            // that only the written path is locked.
            duringWrite = (own.CurrentCount, other.CurrentCount);
            throw new IOException();
        });

        Files.WriteJSON(PathOf("b"), 1);

        Assert.Equal((0, 1), duringWrite);
        // The write ended in an exception, and the lock must be released all the same or later
        // writes to this path would wait forever.
        Assert.Equal(1, own.CurrentCount);
    }
}

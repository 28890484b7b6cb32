using System.Net;
using System.Net.Sockets;
using System.Text;
using Korvex.LocalServices;

namespace ZRQ.Tests;

public sealed class CloudSaveTests : PlatformTest
{
    private const int Megabyte = 1 << 20;

    private static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    private string Folder => Directory.CreateDirectory(PathOf("dev-1/Tivane/cloudsaves")).FullName;

    [Fact]
    public async Task A_file_comes_back_equal_and_is_not_fetched_again_while_its_ETag_is_current()
    {
        var files = await NewStore();
        var content = WriteRandom("a.sav", 5 * Megabyte);

        var upload = Succeeded(await files.Upload("a.sav", "slots/a"));
        RestartPlatform();
        var download = Succeeded(await files.Download("slots/a", "new/b.sav"));

        Assert.Equal(["PUT storage/blob/v2/vantor/slots/a?public=False", "GET storage/blob/v2/vantor/slots/a"], Requests);
        Assert.Equal(content, File.ReadAllBytes(Local("new/b.sav")));
        Assert.Equal((content.Length, upload.Etag, "new/b.sav"), (download.Size, download.Etag, download.RelativePath));

        File.WriteAllText(Local("new/b.sav"), "untouched");
        var again = Succeeded(await files.Download("slots/a", "new/b.sav", download.Etag));
        Assert.Equal((0, upload.Etag, "new/b.sav"), (again.Size, again.Etag, again.RelativePath));
        Assert.Equal("untouched", File.ReadAllText(Assert.Single(Directory.GetFiles(Local("new")))));
    }

    [Fact]
    public async Task The_file_of_an_upload_that_was_cut_off_is_deleted_at_a_later_start()
    {
        var files = await NewStore();
        WriteRandom("a.sav", 10);
        Succeeded(await files.Upload("a.sav", "a"));
        var owned = Assert.Single(StoredFiles);
        File.WriteAllText(PathOf("server/publisher-files/unowned"), "");
        foreach (var name in StoredFiles) File.SetLastWriteTimeUtc(PathOf($"server/publisher-files/{name}"), DateTime.UtcNow.AddDays(-1));

        RestartPlatform();

        Assert.Equal([owned], StoredFiles);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public async Task A_second_upload_replaces_the_file_and_a_delete_frees_it(int size)
    {
        var files = await NewStore();
        WriteRandom("b.sav", 100);
        var first = await files.Upload("b.sav", "my%20town");
        PassTime(TimeSpan.FromHours(1));
        var content = WriteRandom("a.sav", size);
        var second = Succeeded(await files.Upload("a.sav", "my%20town"));

        Succeeded(await files.Download("my%20town", "b.sav", first.Etag));

        Assert.Equal(content, File.ReadAllBytes(Local("b.sav")));
        var entry = Assert.Single(Succeeded(await files.ListEntries()).Entries);
        Assert.Equal(("my%20town", second.Etag, size, "vantor", false), (entry.Path, entry.Hash, entry.ContentLength, entry.Game, entry.IsPublic));
        Assert.True(entry.Modified - entry.Created >= TimeSpan.FromHours(1));
        Assert.Single(StoredFiles);

        AssertFails(Error.InvalidInput.InvalidFormat, await files.Delete(["b b", "missing", entry.Path]));
        Assert.Empty((await files.ListEntries()).Entries);
        Assert.Empty(StoredFiles);
    }

    [Fact]
    public async Task An_upload_shows_its_progress_and_holds_the_lock_of_its_file()
    {
        var disk = new PausingDisk();
        var context = await NewPlayer(config: new Config { DiskIOHandler = disk });
        var files = context.DataStorage.CloudSave;
        WriteRandom("a.sav", 1);
        await files.Upload("a.sav", "old");
        var content = WriteRandom("a.sav", 5 * Megabyte);
        ForgetRequests();

        var upload = files.Upload("a.sav", "slots/a");
        await disk.Paused.Task.WaitAsync(Cancellation);
        var transfer = Assert.Single(context.GetTransfers(state: ETransferState.Ongoing, serviceType: ETransferServiceType.CloudSaves));
        var midway = (transfer.Id, transfer.Type, transfer.Progress);
        var overwrite = files.Download("old", "./a.sav");
        Succeeded(await files.Download("old", "other.sav"));
        var hasWaited = !overwrite.IsCompleted;
        disk.Resume.SetResult();
        Succeeded(await upload);
        Succeeded(await overwrite);

        Assert.Equal(("slots/a", ETransferType.Upload, 0.2f), midway);
        Assert.Equal((ETransferState.Successful, 1), (transfer.State, transfer.Progress));
        Assert.True(hasWaited);
        Assert.Equal(["GET", "PUT", "GET"], Requests.Select(request => request[..3]));
        Assert.Equal(content, Peer.Requests.ElementAt(1).Body);
    }

    [Fact]
    public async Task The_old_file_stays_whole_during_a_download_and_after_a_broken_one()
    {
        var context = await NewPlayer();
        File.WriteAllText(Local("a.sav"), "old");
        var cut = new TaskCompletionSource();
        Peer.Respond = async http =>
        {
            http.Response.ContentLength = 2 * Megabyte;
            await http.Response.Body.WriteAsync(new byte[Megabyte]);
            await cut.Task;
            http.Abort();
        };

        var download = context.DataStorage.CloudSave.Download("slots/a", "a.sav");
        await WaitUntil(() => context.GetTransfers() is [{ Id: "slots/a", Progress: 0.5f }]);
        var midway = File.ReadAllText(Local("a.sav"));
        cut.SetResult();

        AssertFails(Error.InvalidNetworkResponse.HttpRequestError, await download);
        Assert.Equal("old", midway);
        Assert.Equal("old", File.ReadAllText(Assert.Single(Directory.GetFiles(Folder))));
        Assert.Equal(ETransferState.Failed, context.GetTransfers()[0].State);
    }

    [Fact]
    public async Task Local_failures_are_results_and_release_the_path()
    {
        var isDenied = false;
        var files = await NewStore(new Config { DiskIOHandler = new DeniedDisk(() => isDenied) });
        WriteRandom("a.sav", 10);
        Directory.CreateDirectory(Local("folder"));

        var missing = await files.Upload("none.sav", "b b");
        AssertFails(Error.NotFound.NoDocument, missing);
        Assert.Equal("The local file \"none.sav\" does not exist", missing.Error!.Details);

        isDenied = true;
        AssertFails(Error.InternalError.DiskPermissionError, await files.Upload("a.sav", "a"));
        var denied = await files.Download("a", "a.sav");
        AssertFails(Error.InternalError.DiskPermissionError, denied);
        Assert.Equal("Error downloading a", denied.Error!.Details);

        isDenied = false;
        Succeeded(await files.Upload("a.sav", "a"));
        AssertFails(Error.InternalError.FileIOError, await files.Download("a", "a.sav/below"));
        Assert.False((await files.Download("a", "folder")).Success);
        AssertFails(Error.NotFound.NoResource, await files.Download("missing", "b.sav"));
        Assert.Equal([Local("a.sav")], Directory.GetFiles(Folder));
    }

    [Fact]
    public async Task A_listing_is_empty_after_a_refusal_and_survives_an_invalid_date()
    {
        var files = await NewStore();
        ScriptOutage("GET storage");
        Script("GET storage", 200, """{"result":"OK","list":[null,{"path":"a","public":true,"modified":"soon","created":"2021-06-30T08:05:09Z"}]}""");

        var refused = await files.ListEntries();
        var entry = Assert.Single(Succeeded(await files.ListEntries()).Entries);

        AssertFails(Error.InternalError.DBError, refused);
        Assert.Empty(refused.Entries);
        Assert.True(entry is { Path: "a", IsPublic: true, Modified: null, Created.Hour: 8 });
        Assert.Contains("Error parsing entry.modified", LogText);
    }

    [Fact]
    public async Task A_local_path_cannot_leave_the_cloud_save_folder()
    {
        var files = await NewStore();

        foreach (var path in new[] { "../vantor/tokenKey", PathOf("server/services.db"), "../cloudsaves2/a", "", ".", "a/", null, "a\0", "a.sav.zrq-partial" })
        {
            AssertFails(Error.InvalidInput.InvalidFormat, await files.Upload(path, "a"));
            AssertFails(Error.InvalidInput.InvalidFormat, await files.Download("a", path));
        }

        Assert.Empty(Requests);
    }

    [Fact]
    public async Task Only_a_public_file_can_be_read_without_its_owners_session()
    {
        var files = await NewStore();
        var content = WriteRandom("a.sav", 10);
        using var stranger = new HttpClient();

        var shared = Succeeded(await files.Upload("a.sav", "a", @public: true));
        Assert.Equal(content, await stranger.GetByteArrayAsync(shared.Url, Cancellation));
        var withdrawn = Succeeded(await files.Upload("a.sav", "a"));

        Assert.Equal(HttpStatusCode.NotFound, (await stranger.GetAsync(shared.Url, Cancellation)).StatusCode);
        Assert.Contains("auth-missing", await (await stranger.GetAsync(withdrawn.Url, Cancellation)).Content.ReadAsStringAsync(Cancellation));
    }

    [Fact]
    public async Task The_quota_counts_files_and_values_of_all_games_but_not_a_replaced_file()
    {
        var storage = (await NewPlayer()).DataStorage;
        WriteRandom("a.sav", 10);
        await storage.CloudSave.Upload("a.sav", "huge");
        Query($"UPDATE publisher_cloud_saves SET namespace = 'other', size = {256 * Megabyte - 10}");

        Succeeded(await storage.CloudSave.Upload("a.sav", "a"));
        Succeeded(await storage.CloudSave.Upload("a.sav", "a"));
        var before = (DumpDatabase(), string.Join(' ', StoredFiles));
        WriteRandom("a.sav", 11);

        AssertFails(Error.InvalidInput.InvalidLength, await storage.CloudSave.Upload("a.sav", "a"));
        AssertFails(Error.InvalidInput.InvalidLength, await storage.KeyValue.Set("a", "1"));
        Assert.Equal(before, (DumpDatabase(), string.Join(' ', StoredFiles)));
    }

    [Fact]
    public async Task Readers_get_one_whole_version_while_the_file_is_replaced()
    {
        var files = await NewStore();
        string[] versions = [new('a', 50_000), new('b', 70_000)];
        for (var i = 0; i < versions.Length; i++) File.WriteAllText(Local($"{i}.sav"), versions[i]);
        await files.Upload("0.sav", "a");

        await Task.WhenAll(Enumerable.Range(0, 4).Select(async worker =>
        {
            for (var round = 0; round < 10; round++)
            {
                Succeeded(await files.Upload($"{round % 2}.sav", "a"));
                Succeeded(await files.Download("a", $"copy{worker}"));
                Assert.Contains(File.ReadAllText(Local($"copy{worker}")), versions);
            }
        }));

        Assert.Single(StoredFiles);
    }

    /// <summary>Uses the game's own server, because the test peer buffers request bodies and has no size limit.</summary>
    [Fact]
    public async Task The_server_takes_64_MB_and_keeps_nothing_of_a_larger_malformed_or_aborted_upload()
    {
        await using var host = await LocalServicesHost.StartAsync(new LocalServicesOptions(PathOf("host"), FindContent(), false, TimeProvider.System));
        var address = new Uri(host.Settings.Values["publisher.address"]);
        var context = Context.Create(
            Platform.Linux, "vantor", new Config { StandardTelemetryEnabled = false }, null,
            new EngineServices { PersistentDataPath = PathOf("dev-1"), GetDeviceId = () => "dev-1" },
            new BackendSettings { Sandbox = new(address.ToString(), host.Settings.Values["publisher.telemetryAddress"]) });
        Succeeded(await context.Account.Create(new Credential.Shadow()));
        var files = context.DataStorage.CloudSave;
        var stored = () => Directory.GetFiles(PathOf("host/publisher-files")).Length;

        SetSize(64 * Megabyte);
        var etag = Succeeded(await files.Upload("a.sav", "a")).Etag;
        SetSize(64 * Megabyte + 1);
        AssertFails(Error.InvalidInput.InvalidLength, await files.Upload("a.sav", "a"));
        using (var client = BeginUpload("Transfer-Encoding: chunked\r\n\r\nFFFFFFFFFFFFFFFFF\r\n"))
            Assert.StartsWith("HTTP/1.1 400", await new StreamReader(client.GetStream()).ReadLineAsync(TestContext.Current.CancellationToken));
        using (BeginUpload("Content-Length: 1000\r\n\r\nhalf")) await WaitUntil(() => stored() == 2);

        await WaitUntil(() => stored() == 1);
        Assert.Equal(etag, Assert.Single((await files.ListEntries()).Entries).Hash);
        Assert.NotNull(Succeeded(await context.Achievements.List()).Achievements!["first-town"].Metadata.AchievedImage);

        TcpClient BeginUpload(string rest)
        {
            var client = new TcpClient(address.Host, address.Port);
            var authorization = $$"""{"session":{"token":"{{context.InternalContext.Cache.Session.SessionToken}}"} }""";
            client.GetStream().Write(Encoding.ASCII.GetBytes(
                $"PUT {address.AbsolutePath}storage/blob/v2/vantor/a HTTP/1.1\r\nHost: {address.Authority}\r\nAuthorization: {authorization}\r\n{rest}"));
            return client;
        }

        void SetSize(int size)
        {
            using var file = File.OpenWrite(Local("a.sav"));
            file.SetLength(size);
        }
    }

    private static string FindContent()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "content", "balancing"))) folder = folder.Parent ?? throw new DirectoryNotFoundException("content");
        return Path.Combine(folder.FullName, "content");
    }

    private static async Task WaitUntil(Func<bool> condition)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        while (!condition()) await Task.Delay(5, limit.Token);
    }

    private async Task<DataStorage.CloudSaveService> NewStore(Config? config = null) => (await NewPlayer(config: config)).DataStorage.CloudSave;

    private string Local(string name) => Path.Combine(Folder, name);

    private byte[] WriteRandom(string name, int size)
    {
        var content = new byte[size];
        new Random(size).NextBytes(content);
        File.WriteAllBytes(Local(name), content);
        return content;
    }

    private sealed class DeniedDisk(Func<bool> isDenied) : DiskIODefault
    {
        public override Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share) =>
            isDenied() ? throw new UnauthorizedAccessException() : base.CreateFileStream(path, mode, access, share);
    }

    /// <summary>Reading a file pauses after its first megabyte.</summary>
    private sealed class PausingDisk : DiskIODefault
    {
        public TaskCompletionSource Paused { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public TaskCompletionSource Resume { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public override Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share) =>
            access == FileAccess.Read ? new PausingStream(path, this) : base.CreateFileStream(path, mode, access, share);

        private sealed class PausingStream(string path, PausingDisk disk) : FileStream(path, FileMode.Open, FileAccess.Read)
        {
            public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
            {
                if (Position >= Megabyte && disk.Paused.TrySetResult()) await disk.Resume.Task;
                return Read(buffer.Span);
            }
        }
    }
}

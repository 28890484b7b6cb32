using System.Security.Cryptography;

namespace ZRQ.Tests;

public sealed class TransferTests : SdkTest
{
    private static readonly byte[] _oldSave = [1, 2, 3];

    private readonly byte[] _content = RandomNumberGenerator.GetBytes(100_000);
    private readonly TransferStatus _download = new(ETransferType.Download, ETransferServiceType.CloudSaves, "save");

    public TransferTests()
    {
        Directory.CreateDirectory(PathOf("saves"));
        File.WriteAllBytes(SavePath, _oldSave);
    }

    private string SavePath => PathOf("saves/a.sav");

    [Theory]
    [InlineData(100_000)]
    [InlineData(1)]
    [InlineData(0)]
    public async Task A_download_replaces_the_file_and_reports_its_progress(int size)
    {
        Peer.RespondWith(200, _content[..size]);

        Assert.True((await Download()).Success);

        AssertSaveIs(_content[..size]);
        Assert.Equal((ETransferState.Successful, (ulong)size, (ulong)size), (_download.State, _download.ProcessedBytes, _download.Size));
        Assert.Equal(size > 0 ? 1 : 0, _download.Progress);
    }

    [Theory]
    [InlineData(304, ETransferState.Successful)]
    [InlineData(404, ETransferState.Failed)]
    public async Task A_response_without_the_file_keeps_the_old_one(int status, ETransferState expected)
    {
        var body = status == 304 ? "" : "gone";
        Peer.RespondWith(status, System.Text.Encoding.UTF8.GetBytes(body));

        var result = await Download();

        Assert.Equal((expected, body), (_download.State, result.Error?.Raw));
        AssertSaveIs(_oldSave);
    }

    [Fact]
    public async Task A_timeout_keeps_the_old_file()
    {
        Peer.NeverRespond();
        Online.HTTP.SetTimeoutFileDownload(1);

        AssertFails(Error.InvalidNetworkResponse.TaskTimeoutError, await Download());
        AssertSaveIs(_oldSave);
    }

    [Fact]
    public async Task A_stalled_body_times_out_and_keeps_the_old_file()
    {
        Peer.Respond = async http =>
        {
            await http.Response.Body.WriteAsync(_content);
            await Task.Delay(Timeout.Infinite, http.RequestAborted);
        };
        Online.HTTP.SetTimeoutFileDownload(1);

        AssertFails(Error.InvalidNetworkResponse.TaskTimeoutError, await Download().WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken));
        Assert.Equal(ETransferState.Failed, _download.State);
        AssertSaveIs(_oldSave);
    }

    [Theory]
    [InlineData(202)]
    [InlineData(206)]
    public async Task A_success_status_that_does_not_promise_the_whole_file_keeps_the_old_one(int status)
    {
        Peer.RespondWith(status, """{"result":"OK"}"""u8.ToArray());

        Assert.False((await Download()).Success);
        Assert.Equal(ETransferState.Failed, _download.State);
        AssertSaveIs(_oldSave);
    }

    [Fact]
    public async Task A_connection_lost_in_the_body_keeps_the_old_file()
    {
        Peer.Respond = http =>
        {
            http.Response.ContentLength = 2 * _content.Length;
            return http.Response.Body.WriteAsync(_content).AsTask();
        };

        AssertFails(Error.InvalidNetworkResponse.HttpRequestError, await Download());
        Assert.Equal(ETransferState.Failed, _download.State);
        AssertSaveIs(_oldSave);
    }

    [Fact]
    public async Task A_full_disk_is_reported_as_such()
    {
        Peer.RespondWith(200, _content);
        Online.FileIO.DiskIO = FaultyDisk.Full();

        AssertFails(Error.InternalError.DiskFullError, await Download());
        AssertSaveIs(_oldSave);
    }

    [Fact]
    public void A_main_thread_that_blocks_on_the_file_does_not_deadlock_its_download()
    {
        using var requested = new ManualResetEventSlim();
        Peer.Respond = http =>
        {
            requested.Set();
            return http.Response.Body.WriteAsync("new"u8.ToArray()).AsTask();
        };
        var files = Online.FileIO;
        string? text = null;
        var mainThread = new Thread(() =>
        {
            SynchronizationContext.SetSynchronizationContext(new BlockedContext());
            Forget(Download());
            requested.Wait();
            files.ReadText(SavePath, out text);
        })
        { IsBackground = true };

        mainThread.Start();

        Assert.True(mainThread.Join(TimeSpan.FromMinutes(1)));
        Assert.Equal("new", text);
    }

    [Theory]
    [InlineData(204)]
    [InlineData(500)]
    public async Task An_upload_streams_in_chunks_and_its_result_reflects_the_response(int responseStatus)
    {
        Peer.RespondWith(responseStatus, []);
        File.WriteAllBytes(SavePath, _content);
        var status = new TransferStatus(ETransferType.Upload, ETransferServiceType.CloudSaves, "save") { Size = 100_000 };
        var handler = new RecordingUpload(status, Online.FileIO.CreateReadStream(SavePath));

        var result = await Send(Request().SetRestMethod(HTTP.RESTMethod.PUT).SetChunkHandler(handler));

        var received = Assert.Single(Peer.Requests);
        Assert.Equal(("PUT /x", "100000"), (received.Line, received.Headers["Content-Length"]));
        Assert.Equal(_content, received.Body);
        Assert.Equal([32768ul, 65536ul, 98304ul, 100_000ul], handler.Progress);
        Assert.Equal((responseStatus == 204, ETransferState.Successful), (result.Success, status.State));
        Assert.False(handler.Stream?.CanRead);
    }

    [Fact]
    public async Task An_unanswered_upload_fails()
    {
        Peer.NeverRespond();
        Online.HTTP.SetTimeoutFileUpload(1);
        var status = new TransferStatus(ETransferType.Upload, ETransferServiceType.Mods, "mod");

        var result = await Send(Request().SetChunkHandler(new UploadChunkHandler(status, 0, Online.FileIO.CreateReadStream(SavePath))));

        AssertFails(Error.InvalidNetworkResponse.TaskTimeoutError, result);
        Assert.Equal(ETransferState.Failed, status.State);
    }

    [Fact]
    public async Task The_list_holds_the_latest_transfer_of_each_id_until_it_is_removed()
    {
        var context = Online.Context;
        await Download();
        await Download(new(ETransferType.Download, ETransferServiceType.Mods, "save"));
        var second = new TransferStatus(ETransferType.Download, ETransferServiceType.CloudSaves, "save");
        await Download(second);
        Assert.Same(second, Assert.Single(context.GetTransfers(serviceType: ETransferServiceType.CloudSaves, transferId: "save")));
        Assert.Empty(context.GetTransfers(state: ETransferState.Ongoing));
        Assert.DoesNotContain("still ongoing", LogText);

        second.State = ETransferState.Ongoing;
        await Download();
        Assert.Contains("Service type: CloudSaves, Transfer ID: save", LogText);

        Online.HTTP.RemoveOngoingTransfer(ETransferType.Download, ETransferServiceType.CloudSaves, "save");
        Assert.Equal(ETransferServiceType.Mods, Assert.Single(context.GetTransfers()).ServiceType);
    }

    [Fact]
    public async Task A_handler_without_a_stream_makes_a_plain_request()
    {
        var result = await Send(Request().SetChunkHandler(new DownloadChunkHandler(_download, 0, null)));

        Assert.Equal("r1", result.RequestId);
        Assert.Empty(Online.Context.GetTransfers());
    }

    private Task<Result> Download(TransferStatus? status = null) => InternalContext.DiskFileLocks.RunLocked(SavePath, async () =>
    {
        await using var file = Online.FileIO.CreateWriteStream(SavePath);
        return await Send(Request().SetChunkHandler(new DownloadChunkHandler(status ?? _download, 1000, file)));
    });

    private void AssertSaveIs(byte[] expected)
    {
        Assert.Equal(expected, File.ReadAllBytes(SavePath));
        Assert.Equal([SavePath], Directory.GetFiles(PathOf("saves")));
    }

    /// <summary>A main thread that never gets to run its continuations.</summary>
    private sealed class BlockedContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) { }
    }

    private sealed class RecordingUpload(TransferStatus status, Stream? file) : UploadChunkHandler(status, 0, file)
    {
        public List<ulong> Progress { get; } = [];

        public override void HandleBytes(byte[]? chunk, int size)
        {
            base.HandleBytes(chunk, size);
            Progress.Add(TransferStatus!.ProcessedBytes);
        }
    }
}

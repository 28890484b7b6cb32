using System.Collections.Concurrent;

namespace ZRQ.Tests;

/// <summary>Gives each test an empty data folder, a captured log, and on demand a server with a context that talks to it.</summary>
public abstract class SdkTest : IDisposable
{
    protected const string Salt = "0123456789ABCDEF0123456789ABCDEF";

    private readonly Lazy<Peer> _peer = new();

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("publisher-sdk-").FullName;
    protected ConcurrentQueue<string> Log { get; } = new();
    protected string LogText => string.Join('\n', Log);
    protected Peer Peer => _peer.Value;

    protected InternalContext Online => field ??= Create(
        new Config { LogLevel = LogLevel.L0_Info },
        backend: new() { Sandbox = new(Peer.Url + "/", Peer.Url + "/v2"), PasswordSalt = Salt, PsnRedirectUri = "game://psn" });

    protected InternalService Service => new TestService(Online);

    public void Dispose()
    {
        if (_peer.IsValueCreated) Peer.Dispose();
        OnPeerStopped();
        Directory.Delete(DataFolder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected virtual void OnPeerStopped() { }

    protected InternalContext Create(Config? config = null, string? contextId = null, string? deviceId = "dev-1", BackendSettings? backend = null)
    {
        var engine = new EngineServices { PersistentDataPath = DataFolder, GetDeviceId = () => deviceId, Log = Log.Enqueue };
        return Context.Create(Platform.Android_Handheld, "vantor", config, contextId, engine, backend).InternalContext;
    }

    protected string PathOf(string relativePath) => Path.GetFullPath(Path.Combine(DataFolder, relativePath));

    protected _RequestBuilder Request(string path = "x") => Service.Request(null).SetPath(path);

    protected async Task<Result> Send(_RequestBuilder request) => Service.Parse(await request.Send(), null).GetResultObject();

    protected static void AssertFails(Enum expected, Result result)
    {
        Assert.False(result.Success);
        Assert.Equal(expected, result.Error?.SubCategory);
    }

    protected sealed class TestService(InternalContext context) : InternalService("Account", context);

    /// <summary>The real disk, except that opening a file for writing is up to the test.</summary>
    protected sealed class FaultyDisk(Func<Stream> openForWriting) : DiskIODefault
    {
        /// <summary>Writes fail with the operating system's own out-of-space error.</summary>
        public static FaultyDisk Full()
        {
            Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs /dev/full.");
            return new(() => new FileStream("/dev/full", FileMode.Open, FileAccess.Write, FileShare.ReadWrite));
        }

        public override Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share) =>
            access == FileAccess.Write ? openForWriting() : base.CreateFileStream(path, mode, access, share);
    }
}

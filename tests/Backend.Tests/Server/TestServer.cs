using System.Collections.Concurrent;
using Korvex.Engine;
using Korvex.LocalServices;
using Korvex.LocalServices.Http;
using Korvex.Testing.Game;
using Microsoft.Data.Sqlite;

namespace Nimbral.Tests.Server;

/// <summary>The real server with the real content, in a temporary data folder that survives restarts.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    private readonly bool _developerMode;

    private readonly string _content;
    private readonly int? _metricsPort;

    private TestServer(bool developerMode, Action<string>? content, int? metricsPort)
    {
        _metricsPort = metricsPort;
        _developerMode = developerMode;
        _content = Content;
        if (content is null) return;

        _content = Path.Combine(Folder, "content");
        foreach (var file in Directory.GetFiles(Path.Combine(Content, "balancing"), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(_content, Path.GetRelativePath(Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        content(_content);
    }

    public static string Content { get; } = DataFolders.FindContent();

    public string Folder { get; } = Directory.CreateTempSubdirectory("services").FullName;

    public TestClock Clock { get; } = new();

    public ConcurrentQueue<Exchange> Exchanges { get; } = [];

    /// <summary>Unless set, an error in the server's log fails the test, whatever the client received.</summary>
    public bool ExpectsErrors { get; set; }

    public LocalServicesHost Host { get; private set; } = null!;

    /// <param name="content">Modifies a copy of the authored content before the server reads it.</param>
    public static async Task<TestServer> Start(bool developerMode = false, Action<string>? content = null, int? metricsPort = null)
    {
        var server = new TestServer(developerMode, content, metricsPort);
        await server.Open();
        return server;
    }

    public async Task Open() =>
        Host = await LocalServicesHost.StartAsync(
            new LocalServicesOptions(Folder, _content, _developerMode, Clock)
            {
                Observer = Exchanges.Enqueue,
                StoreSigningKey = TestStoreKey.Private,
                MetricsPort = _metricsPort,
            });

    public async Task Restart()
    {
        await Host.DisposeAsync();
        await Open();
    }

    /// <summary>Creates a guest with its own client and logs it in.</summary>
    public async Task<TestPlayer> NewPlayer(string name = "Test Player")
    {
        var player = new TestPlayer(Host.Settings.BackendAddress);
        await player.Create(name);
        await player.LogIn();
        return player;
    }

    /// <summary>Runs SQL on the server's database and returns the first value, or 0.</summary>
    public long Query(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(Folder, "services.db")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar() as long? ?? 0;
    }

    public async ValueTask DisposeAsync()
    {
        await Host.DisposeAsync();
        var errors = File.ReadLines(Path.Combine(Folder, "requests.log")).Where(line => line.Contains(" ERROR ")).ToList();
        Directory.Delete(Folder, recursive: true);
        if (!ExpectsErrors) Assert.Empty(errors);
    }
}

using System.Collections.Concurrent;
using Korvex.Engine;
using Korvex.LocalServices;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Shop;
using Korvex.Testing.Game;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Shop.Requests;

namespace Nimbral.Tests.Server;

/// <summary>The real server with the real content, in a temporary data folder that survives restarts.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    private readonly bool _developerMode;
    private readonly int? _metricsPort;
    private readonly bool _keepsOwnCache;
    private string _content;

    private TestServer(bool developerMode, Action<string>? content, int? metricsPort, bool keepsOwnCache)
    {
        _keepsOwnCache = keepsOwnCache;
        _metricsPort = metricsPort;
        _developerMode = developerMode;
        _content = content is null ? TestBalancing.Content : TestBalancing.Create(Folder, isEditable: true);
        content?.Invoke(_content);
    }

    public static string Content { get; } = DataFolders.FindContent();

    public string Folder { get; } = Directory.CreateTempSubdirectory("services").FullName;

    public TestClock Clock { get; } = new();

    public ConcurrentQueue<Exchange> Exchanges { get; } = [];

    /// <summary>Unless set, an error in the server's log fails the test, whatever the client received.</summary>
    public bool ExpectsErrors { get; set; }

    public LocalServicesHost Host { get; private set; } = null!;

    /// <param name="content">Modifies a copy of the authored content before the server reads it.</param>
    /// <param name="keepsOwnCache">Keeps the parsed balancing data in the server's own folder, as the game does.</param>
    public static async Task<TestServer> Start(
        bool developerMode = false, Action<string>? content = null, int? metricsPort = null, bool keepsOwnCache = false)
    {
        var server = new TestServer(developerMode, content, metricsPort, keepsOwnCache);
        await server.Open();
        return server;
    }

    public async Task Open() =>
        Host = await LocalServicesHost.StartAsync(
            new LocalServicesOptions(Folder, _content, _developerMode, Clock)
            {
                CacheFolder = _keepsOwnCache || _content != TestBalancing.Content ? null : TestBalancing.CacheFolder,
                Observer = Exchanges.Enqueue,
                StoreSigningKey = TestStoreKey.Private,
                PasswordIterations = 1,
                MetricsPort = _metricsPort,
            });

    /// <inheritdoc cref="TestBalancing.Schedule"/>
    public void Schedule(params (string Name, int Minutes, string[] Challenges)[] tracks)
    {
        if (_content == TestBalancing.Content) _content = TestBalancing.Create(Folder);
        TestBalancing.Schedule(_content, tracks);
    }

    public async Task Restart()
    {
        await Host.DisposeAsync();
        await Open();
    }

    /// <summary>
    /// Creates a guest with its own client and logs it in. Whatever the content grants, the player has 1000 coins, 500 gems,
    /// 200 tickets and five cottages.
    /// </summary>
    public async Task<TestPlayer> NewPlayer(string name = "Test Player")
    {
        var player = new TestPlayer(Host.Settings.BackendAddress);
        await player.Create(name);
        await player.LogIn();
        SetInventory(player, Goods.Coins.Times(1000), Goods.Gems.Times(500), Goods.Tickets.Times(200), Goods.Cottage.Times(5));
        return player;
    }

    /// <summary>Replaces all that the player owns.</summary>
    public void SetInventory(TestPlayer player, params ResourceQuantity[] items)
    {
        var number = Query($"SELECT number FROM players WHERE id = '{player.Id}'");
        var entries = items.Select(item => $"""
            INSERT INTO items (player, item, quantity, level, version, created, updated)
            VALUES ({number}, '{item.ResourceRef}', {item.Quantity}, 0, 1, 0, 0);
            """);
        Query($"DELETE FROM items WHERE player = {number} AND level = 0; {string.Concat(entries)}");
    }

    /// <summary>The shop's offer that the request would buy.</summary>
    public static AuthoredOffer OfferOf(PurchaseRequest request) => ContentFile.Read<ShopFile>(Path.Combine(Content, "balancing", "Shops.yaml"))
        .Shops.Single(shop => shop.ShopId == request.ShopId).Sections.Single(section => section.SectionId == request.SectionId)
        .Offers.Single(offer => offer.OfferId == request.OfferId);

    public string ReadLog() => ReadFile(Path.Combine(Folder, "requests.log"));

    /// <summary>Also reads a file that the running server keeps open.</summary>
    public static string ReadFile(string path)
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        return new StreamReader(file).ReadToEnd();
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
        var errors = ReadLog().Split('\n').Where(line => line.Contains(" ERROR ")).ToList();
        Directory.Delete(Folder, recursive: true);
        if (!ExpectsErrors) Assert.Empty(errors);
    }
}

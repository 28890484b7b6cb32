using System.Collections.Concurrent;
using Korvex.LocalServices;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Publisher;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;

namespace ZRQ.Tests;

/// <summary>
/// Runs the local publisher platform, without the game's backend, over real HTTP and an empty database. Tests talk to it through
/// the SDK's public context, and can script single responses that the local platform never gives.
/// </summary>
public abstract class PlatformTest : SdkTest
{
    protected const string Password = "correct horse";
    protected const string PrivacyTitle = "PP 1/a&b";
    protected const string NoticeTitle = "N 1";

    /// <summary>The platform's authored content, by path below the content folder.</summary>
    private static readonly Dictionary<string, string> _content = new()
    {
        ["balancing/Achievements.yaml"] = """
            Achievements:
              - { Namespace: vantor, Id: first-town, Name: First town, Titles: { en: Founder }, Descriptions: { en: Build one }, AchievedImage: gold.png, UnachievedImage: grey.png }
              - { Namespace: vantor, Id: roads, Name: Roads, Hidden: true, ProgressMin: 1, ProgressMax: 10 }
              - { Namespace: other, Id: elsewhere, Name: Elsewhere }
            """,
        ["balancing/gold.png"] = "gold",
        ["balancing/grey.png"] = "grey",
        ["balancing/Mods.yaml"] = "Games: [{ Name: vantor, Extension: zip, Tags: [Maps, Roads] }]",
        ["balancing/Legal.yaml"] = $$"""
            Documents:
              - { Title: "{{PrivacyTitle}}", Type: privacy, Text: Privacy }
              - { Title: "{{PrivacyTitle}}", Type: privacy, Language: sv, Text: Integritet }
              - { Title: T 1, Type: terms-of-use, Text: Terms }
              - { Title: {{NoticeTitle}}, Type: notice, Text: Notice }
            """,
    };

    private readonly List<(string Request, int Status, string Body)> _script = [];
    private readonly Dictionary<string, string> _settings = [];
    private readonly Clock _clock = new();
    private readonly RequestLog _log;
    private ConcurrentQueue<string>? _responses;
    private Database _database = null!;
    private PublisherPlatform _platform = null!;

    protected PlatformTest()
    {
        foreach (var (name, text) in _content)
        {
            var path = PathOf($"content/{name}");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }

        Directory.CreateDirectory(PathOf("server"));
        _log = new RequestLog(PathOf("server/requests.log"), _clock);
        OpenPlatform();
        Peer.Respond = Respond;
    }

    protected string Address => _settings["publisher.address"];

    protected IReadOnlyDictionary<string, string> Settings => _settings;

    /// <summary>The names of the files in the platform's file store.</summary>
    protected List<string> StoredFiles => [.. Directory.GetFiles(PathOf("server/publisher-files")).Select(static path => Path.GetFileName(path)).Order()];

    /// <summary>The requests since the last <see cref="ForgetRequests"/>, as "GET legal/documents/list".</summary>
    protected List<string> Requests => [.. Peer.Requests.Select(request => Shorten(request.Line))];

    protected static Credential.EmailAndPassword Email(string name = "ann") => new($"{name}@example.com", Password);

    protected static T Succeeded<T>(T result) where T : Result
    {
        Assert.True(result.Success, result.Error?.ToString());
        return result;
    }

    protected static string Failure(string category, string subCategory) =>
        $$"""{"result":"Failure","error":{"category":"{{category}}","subCategory":"{{subCategory}}","details":"scripted"} }""";

    /// <summary>
    /// Starts a game on a device, which has a data folder of its own; the same device again is a restart. Standard telemetry is off
    /// unless the config sets it, so that no unawaited request races with the test.
    /// </summary>
    protected Context Launch(Config? config = null, string device = "dev-1", string gameNamespace = "vantor", Platform platform = Platform.Android_Handheld)
    {
        config ??= new Config();
        config.LogLevel ??= LogLevel.L0_Info;
        config.StandardTelemetryEnabled ??= false;
        var engine = new EngineServices { PersistentDataPath = PathOf(device), GetDeviceId = () => device, Log = Log.Enqueue };
        var backend = new BackendSettings
        {
            Sandbox = new(Address, _settings["publisher.telemetryAddress"]),
            PasswordSalt = _settings["publisher.passwordSalt"],
            PsnRedirectUri = "game://psn",
        };
        return Context.Create(platform, gameNamespace, config, null, engine, backend);
    }

    /// <summary>Launches a game and logs it in with a new full account, then forgets the requests so far.</summary>
    protected async Task<Context> NewPlayer(string name = "ann", string device = "dev-1", Config? config = null)
    {
        var context = Launch(config, device);
        Succeeded(await context.Account.Create(Email(name), ISO.Language.en, ISO.Country.SE, new DateTime(1990, 5, 17)));
        ForgetRequests();
        return context;
    }

    protected void ForgetRequests() => Peer.Requests.Clear();

    /// <summary>Answers the next requests that begin with this text, as in "GET legal/", without involving the platform.</summary>
    protected void Script(string request, int status, string body, int times = 1)
    {
        lock (_script) _script.AddRange(Enumerable.Repeat((request, status, body), times));
    }

    protected void ScriptOutage(string request) => Script(request, 500, Failure("internal-error", "db-error"));

    protected void PassTime(TimeSpan time) => _clock.Offset += time;

    /// <summary>Returns the request lines and statuses of the platform's responses from now on, as "GET profiles 200".</summary>
    protected ConcurrentQueue<string> RecordResponses() => _responses = new();

    /// <summary>Reopens the database and drops everything that the platform holds in memory.</summary>
    protected void RestartPlatform()
    {
        _database.Dispose();
        OpenPlatform();
    }

    /// <summary>Returns the rows of a query, with their columns joined by "|".</summary>
    protected List<string> Query(string sql) => _database.Read(connection => connection.Query(sql, static row =>
        string.Join('|', Enumerable.Range(0, row.FieldCount).Select(column => row[column] is byte[] bytes ? Convert.ToHexString(bytes) : row[column]))));

    /// <summary>Every row of the platform's tables, to prove that a request changed nothing.</summary>
    protected string DumpDatabase() => string.Join(
        '\n', Query("SELECT name FROM sqlite_master WHERE type = 'table' AND name LIKE 'publisher%'").SelectMany(table => Query($"SELECT * FROM {table}")));

    protected async Task WaitForEvents(int count)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        while (Query("SELECT 1 FROM publisher_events").Count < count) await Task.Delay(5, limit.Token);
    }

    protected override void OnPeerStopped()
    {
        _database.Dispose();
        _log.Dispose();
    }

    private static string Shorten(string line) => line.Replace(" " + PublisherPlatform.PathPrefix, " ");

    private void OpenPlatform()
    {
        _database = Database.Open(PathOf("server/services.db"), _log);
        var options = new LocalServicesOptions(PathOf("server"), PathOf("content"), DeveloperMode: false, _clock)
        {
            PasswordIterations = 1,
            Observer = exchange => _responses?.Enqueue(Shorten($"{exchange.Method} {exchange.Path} {exchange.Status}")),
        };
        _platform = new PublisherPlatform(options, _database, _log, new Faults());
        _platform.AddSettings(_settings, Peer.Url);
    }

    private Task Respond(HttpContext http)
    {
        var line = Shorten($"{http.Request.Method} {http.Request.Path}");
        lock (_script)
        {
            var index = _script.FindIndex(entry => line.StartsWith(entry.Request, StringComparison.Ordinal));
            if (index >= 0)
            {
                var (_, status, body) = _script[index];
                _script.RemoveAt(index);
                http.Response.StatusCode = status;
                return http.Response.WriteAsync(body);
            }
        }

        return _platform.Handle(http);
    }

    private sealed class Clock : TimeProvider
    {
        public TimeSpan Offset { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Offset;
    }
}

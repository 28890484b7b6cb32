using Microsoft.AspNetCore.Http;
using Newtonsoft.Json.Linq;

namespace ZRQ.Tests;

/// <summary>Adds authors, mod files and a watched disk to the platform. Mod tests share one collection, because the sync guard is process-wide.</summary>
[Collection(Collection)]
public abstract class ModTest : PlatformTest
{
    public const string Collection = "Mods";

    private Context? _author;

    /// <summary>The first mod gets the id 42, so that an id is never mistaken for a version or a loadout.</summary>
    protected ModTest() => Query("INSERT INTO sqlite_sequence VALUES ('publisher_mods', 41)");

    protected static List<Mods.ModDependency> Requires(int id, string? displayName = null) =>
        [new() { Type = Mods.DependencyType.Mod, Id = id, DisplayName = displayName }];

    protected static string Content(Mods.Mod mod) => File.ReadAllText(Path.Combine(mod.LocalData!.FolderAbsolutePath!, mod.LocalData.ContentFilename!));

    protected static List<string> Entries(string folder) =>
        Directory.Exists(folder) ? [.. Directory.GetFileSystemEntries(folder).Select(entry => Path.GetFileName(entry)).Order(StringComparer.Ordinal)] : [];

    protected static void AssertFails(Enum expected, string details, Result result)
    {
        AssertFails(expected, result);
        Assert.Equal(details, result.Error?.Details);
    }

    /// <summary>Describes the mods of a loadout, as in "42_3 on 0": id, version, state and position.</summary>
    protected static async Task<List<string>> Loadout(Context player, int id = 0) =>
    [
        .. from mod in Succeeded(await player.Mods.List(id)).Mods
           let loadout = mod.Loadouts!.Single(entry => entry.LoadoutId == id)
           select $"{mod.ModId}_{mod.Version} {(loadout.ModIsEnabled ? "on" : "off")} {loadout.ActivationOrder}",
    ];

    /// <summary>What a restarted game finds on the device before it logs in.</summary>
    protected Task<List<string>> StoredLoadout(int id = 0, string device = "dev-1") => Loadout(Launch(device: device), id);

    protected string ModsPath(string path = "Subscribed", string device = "dev-1") => PathOf($"{device}/Tivane/vantor/mods/{path}");

    protected JObject Metadata(string folder) => JObject.Parse(File.ReadAllText(ModsPath($"{folder}/mod.json")));

    protected string NewFile(string name, string content)
    {
        var path = PathOf($"files/{Guid.NewGuid()}/{name}");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
        return path;
    }

    protected async Task<Context> Author() => _author ??= await NewAuthor("Maker", "author");

    protected async Task<Context> NewAuthor(string name, string device = "dev-1", Config? config = null)
    {
        var author = await NewPlayer(name, device, config);
        Succeeded(await author.Profile.CreateSocialDisplayName(name));
        ForgetRequests();
        return author;
    }

    /// <summary>Publishes a mod with a thumbnail and a screenshot. Its content is its name and version, as in "Bridges 1".</summary>
    protected async Task<int> Publish(string name = "Bridges", int versions = 1, List<Mods.ModDependency>? dependencies = null, List<string>? tags = null)
    {
        var mods = (await Author()).Mods;
        var id = Succeeded(await mods.Publish(
            name, "1.0", "Short", "Long", NewFile("content.zip", $"{name} 1"), tags: tags, thumbnailAbsolutePath: NewFile("thumb.png", "thumb"),
            screenshotsAbsolutePaths: [NewFile("shot.png", "shot")], dependencies: dependencies)).ModId;
        for (var version = 2; version <= versions; version++)
            Succeeded(await mods.PublishUpdate(id, null, null, null, contentAbsolutePath: NewFile("content.zip", $"{name} {version}")));
        ForgetRequests();
        return id;
    }

    /// <summary>Starts a game and logs an existing player in.</summary>
    protected async Task<Context> Login(string device = "dev-1", Config? config = null, string name = "ann", Platform platform = Platform.Android_Handheld)
    {
        var context = Launch(config, device, platform: platform);
        Succeeded(await context.Account.Login(Email(name)));
        ForgetRequests();
        return context;
    }

    /// <summary>Answers the next request for a mod's details with the real ones, edited.</summary>
    protected async Task ScriptDetails(int modId, Action<JToken> edit)
    {
        using var client = new HttpClient();
        var reply = JObject.Parse(await client.GetStringAsync($"{Address}mods?modId={modId}"));
        edit(reply["modDetail"]!);
        ForgetRequests();
        Script("GET mods", 200, reply.ToString());
    }

    /// <summary>Lets the test answer requests whose path contains the text; the second argument is the platform.</summary>
    protected void Intercept(string path, Func<HttpContext, RequestDelegate, Task> respond)
    {
        var platform = Peer.Respond;
        Peer.Respond = http => http.Request.Path.Value!.Contains(path, StringComparison.Ordinal) ? respond(http, platform) : platform(http);
    }

    /// <summary>The real disk, with a callback before each operation that can watch it or make it fail.</summary>
    protected sealed class WatchedDisk : IDiskIO
    {
        private readonly DiskIODefault _disk = new();
        private readonly Lock _lock = new();

        /// <summary>Gets the method's name and its first path. No other operation runs meanwhile.</summary>
        public Action<string, string>? Before { get; set; }

        public Config Config => new() { DiskIOHandler = this };

        public void Fail(string method, string pathEnd) => Before = (called, path) =>
        {
            if (called == method && path.EndsWith(pathEnd, StringComparison.Ordinal)) throw new IOException("scripted");
        };

        public bool PathExists(string path) => _disk.PathExists(path);
        public void Delete(string path) => Run(nameof(Delete), path, () => _disk.Delete(path));
        public void DeleteDirectory(string path, bool recursive) => Run(nameof(DeleteDirectory), path, () => _disk.DeleteDirectory(path, recursive));
        public void CreateDirectory(string path) => Run(nameof(CreateDirectory), path, () => _disk.CreateDirectory(path));
        public List<string> ListDirectories(string path) => Run(nameof(ListDirectories), path, () => _disk.ListDirectories(path));
        public List<string> ListFiles(string path) => Run(nameof(ListFiles), path, () => _disk.ListFiles(path));
        public void Move(string sourcePath, string targetPath) => Run(nameof(Move), sourcePath, () => _disk.Move(sourcePath, targetPath));
        public void Replace(string sourcePath, string targetPath) => Run(nameof(Replace), sourcePath, () => _disk.Replace(sourcePath, targetPath));

        // Shared, so that the callback can read a file that is being written.
        public Stream CreateFileStream(string path, FileMode mode, FileAccess access, FileShare share) =>
            Run(nameof(CreateFileStream), path, () => _disk.CreateFileStream(path, mode, access, FileShare.ReadWrite));

        private void Run(string method, string path, Action operation) => Run(method, path, () =>
        {
            operation();
            return true;
        });

        private T Run<T>(string method, string path, Func<T> operation)
        {
            lock (_lock)
            {
                Before?.Invoke(method, path);
                return operation();
            }
        }
    }
}

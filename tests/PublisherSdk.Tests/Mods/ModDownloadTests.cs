/*
 * Checks that subscribing installs a mod version on disk and that failures, crashes and odd server
 * data leave the device consistent. A subscription is first recorded on the platform, then details
 * and repository address are fetched, files are loaded into a Temp folder and that folder is
 * renamed to id_version, for example 42_1. Tests interrupt this path with scripted outages,
 * intercepted responses or a watched disk and then read the folder back. The helpers at the end
 * prepare an older copy, snapshot the disk before each operation and read an installed mod through
 * a new launch.
 */
using Microsoft.AspNetCore.Http;
using Newtonsoft.Json.Linq;

namespace ZRQ.Tests;

public sealed class ModDownloadTests : ModTest
{
    [Fact]
    public async Task Subscribing_tells_the_platform_and_installs_the_version()
    {
        await Publish(versions: 4);
        var name = Query("SELECT name FROM publisher_mods").Single();
        var player = await NewPlayer();

        // Version 3 of 4 is chosen so that a mix-up with the latest version would show in the
        // address, the folder and the content.
        Succeeded(await player.Mods.Subscribe(42, "3", 5));

        string[] expected =
        [
            "POST mods/installed?modId=42&version=3&activationSetId=5", "PUT mods/enable?modId=42&activationSetId=5",
            "GET mods?os=Android_Handheld&arch=Any&modId=42", "GET mods/games", "GET patch/repo/mods/42", $"GET repository/mods/42/3/complete/{name}.zip",
        ];
        // The order matters: the platform learns of the subscription before a download starts,
        // which lets a later sync finish an interrupted one.
        Assert.Equal(expected, Requests.Take(6));
        // Requests carry the login exactly when they don't go to the repository, which serves the
        // files themselves.
        Assert.All(Peer.Requests, request => Assert.Equal(!request.Line.Contains("repository/"), request.Headers.ContainsKey("Authorization")));
        Assert.Equal(["42_3"], Entries(ModsPath()));
        Assert.Equal([$"{name}.zip", "mod.json", "shot.png", "thumb.png"], Entries(ModsPath("Subscribed/42_3")));
        // Joining the lines turns the pattern into one line, as the record is written. The size is
        // stored as text.
        Assert.Matches(
            $$$"""
            ^{"id":42,"version":"3","displayName":"Bridges","shortDescription":"Short","longDescription":"Long","size":"9","latestUpdate":"20[^"]+Z",
            "loadouts":{"5":{"enabled":true,"activationOrder":0}},
            "local":{"contentFilename":"{{{name}}}.zip","thumbnailFilename":"thumb.png","type":"Subscribed","screenshotFilenames":\["shot.png"]}}$
            """.ReplaceLineEndings(""),
            File.ReadAllText(ModsPath("Subscribed/42_3/mod.json")));
        var transfer = player.GetTransfers(ETransferType.Download, ETransferState.Successful, ETransferServiceType.Mods, "42").Single();
        Assert.Equal((9ul, 1f), (transfer.Size, transfer.Progress));

        RestartPlatform();
        // Without a login the mod is listed from the device alone. After a login the same copy
        // also shows that version 4 exists.
        Assert.Equal("Bridges 3", Content((await Launch().Mods.List(5)).Mods.Single()));
        var listed = (await (await Login()).Mods.List(5)).Mods.Single();
        Assert.Equal(("Bridges 3", "4"), (Content(listed), listed.LatestVersion));
        // The subscription was for loadout 5, so loadout 0 stays empty.
        Assert.Empty(await Loadout(player));
    }

    [Fact]
    public async Task Content_of_many_chunks_arrives_unchanged_and_without_the_remains_of_an_earlier_attempt()
    {
        var bytes = new byte[3_000_001];
        // A fixed seed gives the same bytes in each run, so a failure can be repeated.
        new Random(1).NextBytes(bytes);
        var path = NewFile("big.zip", "");
        File.WriteAllBytes(path, bytes);
        Succeeded(await (await Author()).Mods.Publish("Big", null, null, null, path));
        var player = await NewPlayer();
        // Leaves a file where an interrupted download of this version would have put it. If the
        // Temp folder were reused as it is, Single below would find two files and throw.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(ModsPath("Subscribed/Temp_42_1")).FullName, "stale.png"), "");

        Succeeded(await player.Mods.Subscribe(42));

        Assert.Equal(bytes, File.ReadAllBytes(Directory.GetFiles(ModsPath("Subscribed/42_1")).Single(file => !file.EndsWith("mod.json"))));
    }

    [Fact]
    public async Task Overlapping_subscriptions_to_one_version_download_it_once()
    {
        await Publish(versions: 2);
        var player = await NewPlayer();

        // A missing version, an empty one and "2" all mean the same download here. The calls must
        // share it, yet each loadout gets its own entry.
        var results = await Task.WhenAll(player.Mods.Subscribe(42), player.Mods.Subscribe(42, "", 5), player.Mods.Subscribe(42, "2", 6));

        Assert.All(results, result => Succeeded(result));
        Assert.Single(Requests, request => request.Contains("/complete/"));
        foreach (var loadout in (int[])[0, 5, 6]) Assert.Equal(["42_2 on 0"], await StoredLoadout(loadout));
    }

    [Fact]
    public async Task Another_version_replaces_the_loadouts_previous_one_once_it_has_arrived()
    {
        await Publish(versions: 2);
        var player = await NewPlayer();
        foreach (var loadout in (int[])[0, 5]) Succeeded(await player.Mods.Subscribe(42, "1", loadout));
        ScriptOutage("GET repository");
        // The platform has accepted version 2, but its content can't be fetched, so the device
        // must go on using version 1.
        AssertFails(Error.InternalError.DBError, await player.Mods.Subscribe(42));
        Assert.Equal(["42_1 on 0"], await StoredLoadout());

        Succeeded(await player.Mods.Subscribe(42));

        // Loadout 5 still uses version 1, so its folder must stay until that loadout moves on as
        // well; only then is 42_2 the sole folder.
        Assert.Equal(["42_2 on 0", "42_1 on 0"], [.. await StoredLoadout(), .. await StoredLoadout(5)]);
        Succeeded(await player.Mods.Subscribe(42, "2", 5));
        Assert.Equal(["42_2"], Entries(ModsPath()));
    }

    [Fact]
    public async Task Unsubscribing_keeps_a_version_while_another_loadout_uses_it()
    {
        await Publish(versions: 2);
        var player = await NewPlayer();
        foreach (var (version, loadout) in ((string, int)[])[("1", 0), ("1", 5), ("2", 6), ("2", 7)]) Succeeded(await player.Mods.Subscribe(42, version, loadout));
        // These names resemble the mod's folders without being id_version for id 42. A loose match
        // on the prefix "42" or "42_1" would delete them.
        foreach (var stranger in (string[])["423_1", "42_1_x"]) Directory.CreateDirectory(ModsPath($"Subscribed/{stranger}"));

        Succeeded(await player.Mods.Unsubscribe(42, 5));
        // Each version loses one of its two loadouts, so both folders stay. The next call removes
        // the last user of version 2 and with it the folder 42_2.
        Succeeded(await player.Mods.Unsubscribe(42, 6));
        Assert.Empty(await StoredLoadout(5));
        Assert.Equal(["423_1", "42_1", "42_1_x", "42_2"], Entries(ModsPath()));

        Succeeded(await player.Mods.Unsubscribe(42, 7));
        Assert.Equal(["423_1", "42_1", "42_1_x"], Entries(ModsPath()));
        Assert.Equal(["42|0"], Query("SELECT mod, loadout FROM publisher_mod_subscriptions"));
        AssertFails(Error.NotFound.NoMod, "The specified modId 42 does not exist in the specified loadout 7", await player.Mods.Unsubscribe(42, 7));

        Succeeded(await player.Mods.Subscribe(42, "2", 7));
        // A mod given without a loadout is removed from all of them: here 0 with version 1 and 7
        // with version 2.
        Succeeded(await player.Mods.Unsubscribe(new Mods.Mod { ModId = 42 }));
        Assert.Equal(["423_1", "42_1_x"], Entries(ModsPath()));
        Assert.Empty(Query("SELECT 1 FROM publisher_mod_subscriptions"));
        Assert.False(player.Mods.HasLocalChanges());
    }

    [Theory]
    [InlineData("PUT mods/enable")]
    [InlineData("GET mods")]
    [InlineData("GET mods/games")]
    [InlineData("GET patch/repo")]
    [InlineData("GET repository/mods/42/1")]
    [InlineData("GET repository/mods/42/images")]
    public async Task A_failed_step_installs_nothing_and_the_next_sync_completes_it(string request)
    {
        await Publish();
        var player = await NewPlayer();
        // Each case breaks one request that follows the first, which records the subscription. The
        // platform therefore knows of it, and the sync finds something to complete.
        ScriptOutage(request);

        AssertFails(Error.InternalError.DBError, await player.Mods.Subscribe(42));

        Assert.Empty(Entries(ModsPath("Subscribed/Temp_42_1")));
        Assert.Empty(await StoredLoadout());
        // Passes without looking at anything if the request failed before a transfer was created.
        Assert.All(player.GetTransfers(), transfer => Assert.Equal(ETransferState.Failed, transfer.State));
        Succeeded(await player.Mods.Sync());
        Assert.Equal("Bridges 1", Content((await player.Mods.List()).Mods.Single()));
        Assert.Equal(["42_1"], Entries(ModsPath()));
    }

    [Fact]
    public async Task A_download_reports_progress_and_a_broken_one_leaves_no_file()
    {
        await Publish();
        var player = await NewPlayer();
        Intercept("/complete/", async (http, _) =>
        {
            http.Response.ContentLength = 200_000;
            await http.Response.Body.WriteAsync(new byte[100_000]);
            // The connection is cut only after the client has reported half of the file, 100,000
            // of 200,000 bytes. The time limit makes the wait throw instead of hanging if that
            // progress never comes.
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(30));
            while (player.GetTransfers().Single().Progress < 0.5f) await Task.Delay(1, limit.Token);
            http.Abort();
        });

        AssertFails(Error.InvalidNetworkResponse.HttpRequestError, await player.Mods.Subscribe(42));

        Assert.Equal((ETransferState.Failed, 0.5f), player.GetTransfers().Select(transfer => (transfer.State, transfer.Progress)).Single());
        // Searches subfolders too, so a partial file left in the Temp folder would be found.
        Assert.Empty(Directory.GetFiles(ModsPath(), "*", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_crash_before_any_disk_operation_leaves_the_old_or_the_new_mod_whole(bool hasOldCopy)
    {
        await Publish();
        var disk = new WatchedDisk();
        var player = await NewPlayer(config: disk.Config);
        if (hasOldCopy) await InstallOldCopy();
        // Recording starts after the old copy is in place, so the snapshots cover the replacement
        // alone.
        var crashes = RecordCrashes(disk);

        Succeeded(await player.Mods.Subscribe(42));

        // Snapshots are taken before an operation, so one more call is needed to capture the
        // finished state.
        disk.Before!("", "");
        // Each snapshot is opened by a fresh launch. Distinct leaves the old state, or none,
        // followed by the new one; a mixture such as new content with an old thumbnail would add a
        // third value.
        Assert.Equal([hasOldCopy ? "old old old" : "", "Bridges 1 thumb shot"], (await Task.WhenAll(crashes.Select(ReadWholeMod))).Distinct());
        Assert.Equal(["42_1"], Entries(ModsPath()));
    }

    [Fact]
    public async Task A_crash_during_a_refresh_leaves_every_file_that_the_record_names()
    {
        await Publish();
        var disk = new WatchedDisk();
        var player = await NewPlayer(config: disk.Config);
        Succeeded(await player.Mods.Subscribe(42));
        PassTime(TimeSpan.FromMinutes(1));
        // Replaces the thumbnail and swaps one screenshot without new content, so the version
        // stays 1 and the sync refreshes the images inside the existing folder.
        Succeeded(await (await Author()).Mods.PublishUpdate(
            42, null, null, null, null, null, null, NewFile("thumb2.png", "thumb2"), [NewFile("shot2.png", "shot2")], ["shot.png"]));
        var crashes = RecordCrashes(disk);

        Succeeded(await player.Mods.Sync());

        // The new images must be on disk before the record names them, and the old ones may go
        // only after that. The opposite order would leave a snapshot whose record names a missing
        // file, and reading it would throw.
        Assert.Equal(["Bridges 1 thumb shot", "Bridges 1 thumb2 shot2"], (await Task.WhenAll(crashes.Select(ReadWholeMod))).Distinct());
    }

    [Theory]
    [InlineData("Move", "Temp_42_1", "Could not rename the temporary mod folder")]
    [InlineData("Replace", "mod.json.zrq-partial", "Adding mod to cache failed")]
    public async Task A_failed_replacement_puts_the_old_folder_back_and_can_be_repeated(string method, string path, string details)
    {
        await Publish();
        var disk = new WatchedDisk();
        var player = await NewPlayer(config: disk.Config);
        await InstallOldCopy();
        // The two cases fail at different points: when the finished Temp folder is renamed, and
        // when the record is replaced. The old folder must return in both.
        disk.Fail(method, path);

        AssertFails(Error.InternalError.FileIOError, details, await player.Mods.Subscribe(42));

        Assert.Equal("old", File.ReadAllText(ModsPath("Subscribed/42_1/thumb.png")));
        // The direct read above shows that the file is back; this one shows that a new launch also
        // accepts the old folder as a complete mod.
        Assert.Equal("old old old", await ReadWholeMod("dev-1"));
        disk.Before = null;
        Succeeded(await player.Mods.Subscribe(42));
        Assert.Equal("Bridges 1 thumb shot", await ReadWholeMod("dev-1"));
    }

    [Fact]
    public async Task A_full_disk_is_reported()
    {
        await Publish();
        var player = await NewPlayer();
        // The disk is swapped after login, so the error comes from the download and not from
        // starting the player.
        player.UpdateConfig(new Config { DiskIOHandler = FaultyDisk.Full() });

        AssertFails(Error.InternalError.DiskFullError, await player.Mods.Subscribe(42));

        Assert.Empty(await StoredLoadout());
    }

    [Fact]
    public async Task Images_get_safe_names_that_overwrite_nothing()
    {
        await Publish();
        var player = await NewPlayer();
        string[] urls = ["a/x.png", "b/X.png?s=1", "c/mod.json", "d/pack.zip", "e/..%2F..%2Fevil", "f/", "a/x.png"];
        // The prefix "/cdn/" has five characters, so the answer is the letter after it:
        // "/cdn/t/x.png" returns "t". Each image can thus be traced to its address.
        Intercept("/cdn/", (http, _) => http.Response.WriteAsync(http.Request.Path.Value![5..6]));
        Intercept("/complete/", (http, _) => http.Response.WriteAsync("content"));
        await ScriptDetails(42, details =>
        {
            details["name"] = "pack";
            details["displayImagePath"] = $"{Peer.Url}/cdn/t/x.png";
            details["screenshots"] = JArray.FromObject(urls.Select(url => new { image = $"{Peer.Url}/cdn/{url}" }));
        });

        Succeeded(await player.Mods.Subscribe(42));

        // Reading every named file back shows that no image overwrote another, and the repeated
        // address a/x.png yields a single screenshot.
        Assert.Equal("content t a b c d e f", await ReadWholeMod("dev-1"));
        // Names that differ only in case count as equal, hence X-2.png and x-3.png. The record and
        // the content keep their names and the images get a number. An address with no usable last
        // part becomes "image".
        Assert.Equal(
            ["X-2.png", "image", "image-2", "mod-2.json", "mod.json", "pack-2.zip", "pack.zip", "x-3.png", "x.png"], Entries(ModsPath("Subscribed/42_1")));
    }

    [Theory]
    [InlineData("name", "../../evil", Error.InternalError.InternalError)]
    [InlineData("name", "/tmp/evil", Error.InternalError.InternalError)]
    [InlineData("name", "a\\b", Error.InternalError.InternalError)]
    [InlineData("name", null, Error.InternalError.InternalError)]
    [InlineData("modVersion", "1/../..", Error.InternalError.InternalError)]
    [InlineData("modVersion", null, Error.InvalidNetworkResponse.ModDownloadFailedError)]
    [InlineData("modId", "x", Error.InvalidNetworkResponse.UnexpectedResponseError)]
    [InlineData("repositoryPath", "../../accountdetails", Error.InvalidInput.InvalidFormat)]
    [InlineData("displayImagePath", "file:///etc/passwd", Error.InvalidNetworkResponse.UnexpectedResponseError)]
    [InlineData("displayImagePath", "http://example.com/a.png", Error.InvalidNetworkResponse.UnexpectedResponseError)]
    public async Task Unsafe_or_missing_details_fail_the_download(string member, string? value, Enum expected)
    {
        await Publish();
        var player = await NewPlayer();
        // One member is changed per case while the rest stays valid, so the expected error belongs
        // to that member. A null value is sent as JSON null.
        await ScriptDetails(42, details => details[member] = value);

        AssertFails(expected, await player.Mods.Subscribe(42));

        // Looks through the whole device folder, not just the mods folder, because a bad name
        // could place a file outside it.
        Assert.DoesNotContain(Directory.GetFiles(PathOf("dev-1"), "*", SearchOption.AllDirectories), file => file.Contains("mods") || file.Contains("evil"));
    }

    [Fact]
    public async Task A_version_is_sent_as_one_value_and_an_address_needs_both_of_its_parts()
    {
        await Publish();
        var player = await NewPlayer();

        AssertFails(Error.InvalidInput.InvalidFormat, await player.Mods.Subscribe(42, "1&activationSetId=9"));
        // The ampersand and equals sign are encoded, so the loadout number stays part of the
        // version and the platform refuses it. No second request follows.
        Assert.Equal(["POST mods/installed?modId=42&version=1%26activationSetId%3D9"], Requests);
        AssertFails(Error.NotFound.NoModVersion, await player.Mods.Subscribe(42, "2"));

        Script("GET patch/repo", 200, $$"""{"result":"OK","prepend":"{{Address}}repository/mods/42/"}""");
        // The scripted answer holds one of the two parts. The address in the error begins at the
        // version, so a single part isn't used to build half an address.
        Assert.StartsWith("Malformed URL for repository path: \"/1/complete/", (await player.Mods.Subscribe(42)).Error?.Details);
    }

    /// <summary>
    /// Installs the mod without the running game's knowledge, which then replaces the folder when it subscribes.
    /// </summary>
    private async Task InstallOldCopy()
    {
        // A second game logs in on the same device and installs the mod. The first one was started
        // earlier and doesn't have it in its list.
        Succeeded(await (await Login()).Mods.Subscribe(42));
        // The record stays untouched, so the folder remains a valid mod whose files can be told
        // apart from a new download.
        foreach (var file in Directory.GetFiles(ModsPath("Subscribed/42_1")).Where(file => !file.EndsWith("mod.json"))) File.WriteAllText(file, "old");
    }

    /// <summary>Copies the mod folders to a new device before each disk operation, as a crash at that moment would leave them.</summary>
    private List<string> RecordCrashes(WatchedDisk disk)
    {
        List<string> devices = [];
        // Listing the files of a missing folder throws, and without an old copy nothing has
        // created it yet.
        Directory.CreateDirectory(ModsPath());
        disk.Before = (_, _) =>
        {
            devices.Add($"crash-{devices.Count}");
            // Copies files directly rather than through the watched disk, so the callback doesn't
            // trigger itself. Empty folders are not carried over.
            foreach (var file in Directory.GetFiles(ModsPath(), "*", SearchOption.AllDirectories))
            {
                // The relative path keeps the layout, Temp folders included, so the launch on the
                // copy meets what a real restart would.
                var copy = ModsPath($"Subscribed/{Path.GetRelativePath(ModsPath(), file)}", devices[^1]);
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        };
        return devices;
    }

    /// <summary>Starts a game on the device and joins the content, thumbnail and screenshots of its mod; empty if it has none.</summary>
    private async Task<string> ReadWholeMod(string device)
    {
        // No login is used, so the answer rests on the device's files alone. Two listed mods would
        // make SingleOrDefault throw, which also rules out a Temp copy showing up beside the real
        // one.
        if ((await Launch(device: device).Mods.List()).Mods.SingleOrDefault()?.LocalData is not { } local) return "";
        string[] names = [local.ContentFilename!, local.ThumbnailFilename!, .. local.ScreenshotsFilenames!];
        // A file that the record names but the folder lacks throws here, which is how the crash
        // tests notice an incomplete mod.
        return string.Join(' ', names.Select(name => File.ReadAllText(Path.Combine(local.FolderAbsolutePath!, name))));
    }
}

/*
 * Checks how Sync reconciles the mods on a device with the subscriptions on the platform.
 * Downstream makes the device follow the platform, upstream sends the device's changes, and
 * without a direction Sync refuses with PromptNeeded while offline changes are pending. Many tests
 * cut a step short with a scripted outage or a failing disk, then check that no mod or pending
 * change is lost and that the next Sync completes the work. The last two cover the guard that
 * keeps Sync and other mod operations apart.
 */
namespace ZRQ.Tests;

public sealed class ModSyncTests : ModTest
{
    /// <summary>
    /// The details that come with PromptNeeded, compared word for word.
    /// </summary>
    private const string Prompt = "There has been local changes while the user was offline, prompt the user to decide if an upstream sync should be done";

    [Fact]
    public async Task An_offline_change_survives_a_restart_and_makes_the_sync_ask_for_a_direction()
    {
        await Publish();
        var player = await NewPlayer();
        Succeeded(await player.Mods.Subscribe(42, null, 5));
        ScriptOutage("PUT mods/disable");

        // Succeeds despite the outage: the change is kept on the device and marked as not yet
        // sent.
        Succeeded(await player.Mods.Disable(42, 5));

        Assert.True(player.Mods.HasLocalChanges());
        Assert.Equal(["42_1 off 0"], await StoredLoadout(5));
        player = await Login();
        Assert.True(player.Mods.HasLocalChanges());
        AssertFails(Error.Mods.PromptNeeded, Prompt, await player.Mods.Sync());
        // The question is raised from local state alone, before the platform is asked for
        // anything.
        Assert.Empty(Requests);

        // Choosing downstream gives up the offline change, so the mod is on again. One request is
        // enough, as the files are already there and only the list is fetched.
        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Downstream));

        Assert.False(player.Mods.HasLocalChanges());
        Assert.False(Launch().Mods.HasLocalChanges());
        Assert.Equal(["42_1 on 0"], await StoredLoadout(5));
        Assert.Single(Requests);
    }

    [Fact]
    public async Task A_downstream_sync_follows_another_device_and_cleans_up()
    {
        // The ids are 42 to 45, for A to D in this order.
        int[] ids = [await Publish("A", versions: 2), await Publish("B"), await Publish("C"), await Publish("D")];
        var here = await NewPlayer();
        foreach (var id in ids[..3]) Succeeded(await here.Mods.Subscribe(id, "1"));
        var there = await Login("dev-2");
        // The second device must know the first one's subscriptions before it changes them: 42
        // moves to version 2, 43 goes, 44 is added to loadout 5 and disabled in loadout 0, and 45
        // is added and then unpublished by its author.
        Succeeded(await there.Mods.Sync());
        Succeeded(await there.Mods.Subscribe(42, "2"));
        Succeeded(await there.Mods.Unsubscribe(43));
        Succeeded(await there.Mods.Subscribe(44, null, 5));
        Succeeded(await there.Mods.DisableBulk([44]));
        Succeeded(await there.Mods.Subscribe(45));
        Succeeded(await (await Author()).Mods.Unpublish(45));
        // Leftovers of several kinds: a temporary folder, names that are not id_version, and a
        // well-formed 50_1 without a subscription. Those under Subscribed must go, while those
        // under Unmanaged must stay and be listed as mods.
        foreach (var stray in (string[])["Subscribed/Temp_42_3", "Subscribed/x_1", "Subscribed/42", "Subscribed/50_1", "Unmanaged/pack"]) Directory.CreateDirectory(ModsPath(stray));
        foreach (var stray in (string[])["Subscribed/loose", "Subscribed/x_1/mod.json", "Unmanaged/a.zip"]) File.WriteAllText(ModsPath(stray), "{}");

        Succeeded(await here.Mods.Sync());

        Assert.Equal(["42_2", "44_1"], Entries(ModsPath()));
        // 44 keeps order 2 although 43 has left the place before it; gaps are not closed.
        Assert.Equal(["42_2 on 0", "44_1 off 2"], await StoredLoadout());
        Assert.Equal(["44_1 on 0"], await StoredLoadout(5));
        var listed = (await here.Mods.List()).Mods;
        Assert.Equal(["A", "C", "D", "a.zip", "pack"], listed.Select(mod => mod.DisplayName));
        // D is still subscribed to but no longer published, so it is listed as removed and without
        // local files.
        Assert.Equal((Mods.ModState.Removed, null), (listed[2].State, listed[2].LocalData));
        Assert.Equal(("{}", Mods.LocalType.Unmanaged), (Content(listed[3]), listed[3].LocalData!.LocalType));
    }

    [Fact]
    public async Task A_version_chosen_on_another_device_replaces_the_old_one_only_once_it_has_arrived()
    {
        await Publish(versions: 2);
        var here = await NewPlayer();
        Succeeded(await here.Mods.Subscribe(42, "1"));
        Succeeded(await (await Login("dev-2")).Mods.Subscribe(42, "2"));

        ScriptOutage("GET repository");
        AssertFails(Error.InternalError.DBError, await here.Mods.Sync());
        // The new version could not be downloaded, so the old one must still be in place and
        // usable, also after a restart.
        Assert.Equal("Bridges 1", Content(Assert.Single((await Launch().Mods.List()).Mods)));

        Succeeded(await here.Mods.Sync());
        Assert.Equal(["42_2"], Entries(ModsPath()));

        // A row without a version means the latest, which here is the one that the device already has.
        Script("GET mods/installed", 200, """{"result":"OK","mods":[{"modId":"42"}]}""");
        Succeeded(await here.Mods.Sync());
        Assert.Equal(["42_2"], Entries(ModsPath()));
    }

    [Fact]
    public async Task A_changed_mod_gets_its_new_texts_and_images_once()
    {
        await Publish();
        var player = await NewPlayer();
        Succeeded(await player.Mods.Subscribe(42));
        // Gives the update a later time than the subscription, so that the two can be told apart.
        PassTime(TimeSpan.FromMinutes(1));
        Succeeded(await (await Author()).Mods.PublishUpdate(
            42, null, "Shorter", null, null, null, null, NewFile("thumb.png", "thumb2"), [NewFile("shot2.png", "shot2")], ["shot.png"]));

        ScriptOutage("GET repository");
        AssertFails(Error.InternalError.DBError, await player.Mods.Sync());
        // The new text had arrived with the list, but it is not stored while its images are
        // missing. Otherwise the record would look up to date and the next sync would not fetch
        // them.
        Assert.Equal("Short", (string?)Metadata("Subscribed/42_1")["shortDescription"]);
        Assert.Equal(["42_1"], Entries(ModsPath()));

        Succeeded(await player.Mods.Sync());

        var mod = (await Launch().Mods.List()).Mods.Single();
        Assert.Equal(("Shorter", "Long", "Bridges 1"), (mod.ShortDescription, mod.LongDescription, Content(mod)));
        // The content file's name is left out of the comparison. The old shot.png is gone and the
        // replaced thumbnail keeps its name.
        Assert.Equal(["mod.json", "shot2.png", "thumb.png"], Entries(ModsPath("Subscribed/42_1")).Except([mod.LocalData!.ContentFilename]));
        Assert.Equal("thumb2", File.ReadAllText(ModsPath("Subscribed/42_1/thumb.png")));
        Succeeded(await (await Login()).Mods.Sync());
        // Once the record is up to date a sync fetches the list and downloads nothing.
        Assert.Equal(["GET mods/installed?game=vantor&os=Android_Handheld&arch=Any"], Requests);
    }

    [Theory]
    [InlineData(Platform.Xbox, "Xbox_one", 0)]
    [InlineData(Platform.MacOS, "OSX", 1)]
    public async Task A_removed_mod_stays_on_the_device_except_on_one_console(Platform platform, string os, int remaining)
    {
        var author = await Author();
        Succeeded(await author.Mods.Publish("A", null, null, null, NewFile("a.zip", "a"), os));
        await NewPlayer();
        var player = await Login(platform: platform);
        Succeeded(await player.Mods.Subscribe(42));
        Succeeded(await author.Mods.Unpublish(42));

        Succeeded(await player.Mods.Sync());

        Assert.Equal(remaining, Entries(ModsPath()).Count);
    }

    /// <summary>
    /// A reply without a list, with a null one or without a body must fail the sync. Reading it as
    /// no subscriptions would delete each downloaded mod.
    /// </summary>
    [Theory]
    [InlineData(200, """{"result":"OK"}""", false)]
    [InlineData(200, """{"result":"OK","mods":null}""", false)]
    [InlineData(204, "", false)]
    [InlineData(200, """{"result":"OK","mods":[]}""", true)]
    public async Task Only_an_empty_list_means_that_there_are_no_subscriptions(int status, string body, bool isEmpty)
    {
        await Publish();
        var player = await NewPlayer();
        Succeeded(await player.Mods.Subscribe(42));
        Script("GET mods/installed", status, body);

        // One flag covers both expectations: the sync succeeds exactly when the list is really
        // empty, and only then are the files removed.
        Assert.Equal(isEmpty, (await player.Mods.Sync()).Success);

        Assert.Equal(isEmpty, Entries(ModsPath()) is []);
    }

    [Fact]
    public async Task An_upstream_sync_sends_the_offline_changes_and_ends_only_the_missing_version()
    {
        await Publish("A", versions: 2);
        await Publish("B");
        await Publish("C");
        var player = await NewPlayer();
        // Mod 42 is in loadout 0 with version 1 and in 5 and 6 with version 2. Removing it offline
        // from 5 and 6 leaves version 2 unused while version 1 stays.
        foreach (var (id, version, loadout) in ((int, string, int)[])[(42, "1", 0), (42, "2", 5), (42, "2", 6), (43, "1", 0), (44, "1", 7)])
            Succeeded(await player.Mods.Subscribe(id, version, loadout));
        // Launched without a login, so the changes below reach only the device.
        var offline = Launch();
        Succeeded(await offline.Mods.Unsubscribe(42, 5));
        Succeeded(await offline.Mods.Unsubscribe(42, 6));
        Succeeded(await offline.Mods.Disable(43));
        Succeeded(await offline.Mods.SetActivationOrder([new Mods.ModActivation { ModId = 43, ActivationOrder = 0 }, new() { ModId = 42, ActivationOrder = 1 }]));
        player = await Login();

        ScriptOutage("PUT mods/disable");
        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Upstream));
        // The sync reports success although disabling 43 did not get through, so the changes must
        // stay marked as pending for another attempt.
        Assert.True(Launch().Mods.HasLocalChanges());
        // Loadouts 0 and 7 get no deletion: 42 still has version 1 in 0, and 44 was not touched.
        Assert.Equal(
            ["DELETE mods/installed?modId=42&activationSetId=5", "DELETE mods/installed?modId=42&activationSetId=6"],
            Requests.Where(request => request.StartsWith("DELETE")));
        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Upstream));

        Assert.False(Launch().Mods.HasLocalChanges());
        Assert.Equal(["43_1 off 0", "42_1 on 1"], await Loadout(player));
        Assert.Empty(await Loadout(player, 5));
        Assert.Equal(["44_1 on 0"], await Loadout(player, 7));
    }

    [Fact]
    public async Task A_mod_removed_offline_does_not_return_when_the_subscriptions_could_not_be_listed()
    {
        await Publish();
        Succeeded(await (await NewPlayer()).Mods.Subscribe(42));
        Succeeded(await Launch().Mods.Unsubscribe(42));
        var player = await Login();

        // Without the list, the sync cannot tell which subscriptions are missing on the device and
        // so cannot end them. The removal stays pending, and the plain sync asks again instead of
        // downloading the mod anew.
        ScriptOutage("GET mods/installed");
        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Upstream));

        AssertFails(Error.Mods.PromptNeeded, await player.Mods.Sync());
    }

    [Fact]
    public async Task Each_file_that_cannot_be_cleaned_up_is_reported()
    {
        await Publish();
        var disk = new WatchedDisk();
        await NewPlayer();
        var player = await Login(config: disk.Config);
        Succeeded(await player.Mods.Subscribe(42));
        string[] strays = ["a", "b", "c"];
        // Lets the deletion fail for the first, the middle and the last name in turn, so a later
        // success cannot hide an earlier failure. The files are written again each round because
        // the other two do get deleted.
        foreach (var undeleted in strays)
        {
            foreach (var stray in strays) File.WriteAllText(ModsPath($"Subscribed/{stray}"), "");
            disk.Fail(nameof(IDiskIO.Delete), $"/{undeleted}");
            AssertFails(Error.InternalError.FileIOError, await player.Mods.Sync());
        }

        disk.Before = null;
        Succeeded(await player.Mods.Sync());
    }

    [Theory]
    [InlineData("Subscribed")]
    [InlineData("WorkInProgress")]
    public async Task There_is_no_upstream_sync_while_the_local_mods_cannot_be_listed(string folder)
    {
        await Publish();
        Succeeded(await (await NewPlayer()).Mods.Subscribe(42));
        var disk = new WatchedDisk();
        // An unreadable folder must not pass for an empty one: an upstream sync would then end the
        // subscriptions of mods that are still there. It has to fail before it sends a request.
        disk.Fail("ListDirectories", folder);
        var player = await Login(config: disk.Config);

        AssertFails(Error.InternalError.FileIOError, await player.Mods.Sync(Mods.SyncDirection.Upstream));
        Assert.Empty(Requests);

        disk.Before = null;
        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Upstream));
        Assert.Equal("Bridges 1", Content((await player.Mods.List()).Mods.Single()));
    }

    [Fact]
    public async Task A_damaged_record_keeps_its_subscription_and_is_repaired_downstream()
    {
        await Publish();
        Succeeded(await (await NewPlayer()).Mods.Subscribe(42));
        // Cuts the JSON off in the middle of the id. The folder is still there, so upstream must
        // not take the mod for removed, and the downstream sync then restores its record.
        File.WriteAllText(ModsPath("Subscribed/42_1/mod.json"), """{"id":4""");
        var player = await Login();

        Succeeded(await player.Mods.Sync(Mods.SyncDirection.Upstream));
        Succeeded(await player.Mods.Sync());

        Assert.Equal(["42_1 on 0"], await StoredLoadout());
    }

    [Fact]
    public async Task A_sync_and_other_operations_exclude_each_other_in_all_contexts()
    {
        await Publish();
        var player = await NewPlayer();
        var other = await Author();
        var gate = new TaskCompletionSource();
        // Holds back requests for the subscriptions until the gate opens. The handler reads the
        // variable and not a fixed object, so assigning a new gate below makes later requests wait
        // again.
        Intercept("mods/installed", async (http, platform) =>
        {
            await gate.Task;
            await platform(http);
        });

        // Two listings may overlap, but a sync in another context is refused while they run.
        var listing = Task.WhenAll(player.Mods.List(), player.Mods.List());
        var refused = await other.Mods.Sync();
        gate.SetResult();
        await listing;
        AssertFails(Error.Mods.OperationsOngoing, "There are other mod operations that are ongoing", refused);

        gate = new TaskCompletionSource();
        // Not awaited, so the sync is still held at the gate while the calls below are made from
        // the other context.
        var sync = player.Mods.Sync();
        Result[] refusals = [await other.Mods.Enable(42), await other.Mods.List(), other.Mods.RegisterWIP("A"), await other.Mods.Sync()];
        // Searching, reading versions and reporting do not touch the local mods, so they may run
        // during a sync.
        Result[] allowed = [await other.Mods.Search(), await other.Mods.GetVersions(42), await other.Mods.Report(42, Mods.ReportReason.Spam, null)];
        var wasOngoing = other.Mods.IsSyncOngoing();
        gate.SetResult();
        Succeeded(await sync);

        // Checked only after the gate has opened, so a failing assertion cannot leave the sync
        // waiting.
        Assert.All(refusals, result => AssertFails(Error.Mods.SyncOngoing, "A mods sync is already ongoing", result));
        Assert.All(allowed, result => Succeeded(result));
        Assert.Equal((true, false), (wasOngoing, other.Mods.IsSyncOngoing()));
    }

    [Fact]
    public async Task The_guard_is_released_after_an_exception()
    {
        var throws = false;
        var player = await NewPlayer(config: new Config
        {
            Logger = (line, _) =>
            {
                // An exception from the logger comes out in the middle of an operation. The line
                // that ends with Mods.Sync is let through, so that Sync fails at a later log line.
                if (throws && !line.EndsWith("Mods.Sync")) throw new InvalidOperationException();
            },
        });

        throws = true;
        await Assert.ThrowsAsync<InvalidOperationException>(() => player.Mods.Enable(42));
        Assert.Throws<InvalidOperationException>(() => player.Mods.RegisterWIP("A"));
        await Assert.ThrowsAsync<InvalidOperationException>(() => player.Mods.Sync());

        throws = false;
        // A sync is refused while either another sync or an ordinary operation is running, so its
        // success shows that none of the three failed calls has left the guard taken.
        Succeeded(await player.Mods.Sync());
    }
}

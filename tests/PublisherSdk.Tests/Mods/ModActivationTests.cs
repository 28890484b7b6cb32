/*
 * Checks how enabling, ordering and reading mods behave when the platform and the device each keep
 * their own copy of a loadout. Tests act through a player's Mods object, then compare both copies
 * as text such as "42_1 on 0", meaning id, version, state and activation order. Loadout shows the
 * platform's copy and StoredLoadout the device's. Mod ids count up from 42 in publishing order, so
 * moving a Publish call changes the expected ids. Scripted answers and disk faults make one side
 * fail while the other works.
 */
namespace ZRQ.Tests;

public sealed class ModActivationTests : ModTest
{
    [Fact]
    public async Task Enabling_and_disabling_change_one_loadout_on_both_sides_and_in_bulk_only_the_platform()
    {
        var player = await Subscriber();
        Succeeded(await player.Mods.Subscribe(42, null, 5));

        // Mod 43 goes off and on again, so its final state matches the start and just 42 ends up
        // off in loadout 0. Loadout 5 also holds 42 and must stay as it was.
        Succeeded(await player.Mods.Disable(42));
        Succeeded(await player.Mods.Disable(43));
        Succeeded(await player.Mods.Enable(43));

        Assert.Equal(["42_1 off 0", "43_1 on 1"], await Loadout(player));
        Assert.Equal(["42_1 on 0"], await StoredLoadout(5));
        Succeeded(await player.Mods.EnableBulk([42]));
        // Mod 43 is not in loadout 5, so the whole bulk call fails; the next check finds 42 still
        // on there, which shows that nothing was applied halfway.
        AssertFails(Error.NotFound.NoModLoadout, await player.Mods.DisableBulk([42, 43], 5));
        Assert.Equal(["42_1 on 0", "43_1 on 1", "42_1 on 0"], [.. await Loadout(player), .. await Loadout(player, 5)]);
        // The device still has 42 off although the platform now has it on: a bulk change is not
        // written to the local record.
        Assert.Equal(["42_1 off 0", "43_1 on 0"], await StoredLoadout());

        AssertFails(Error.NotFound.NoMod, "The specified modId 43 does not exist in the loadout 5", await player.Mods.Enable(43, 5));
        AssertFails(Error.NotFound.NoMod, "The specified modId 43 does not exist in the specified loadout 5", await player.Mods.Disable(43, 5));
        Assert.False(player.Mods.HasLocalChanges());
    }

    [Fact]
    public async Task An_order_is_stored_on_both_sides_and_a_reset_puts_requirements_first()
    {
        await Publish("Base");
        await Publish("Addon", dependencies: Requires(42));
        await Publish("Other");
        var player = await NewPlayer();
        // Subscribing in the order 44, 43, 42 gives the platform orders 0, 1 and 2, the reverse of
        // the ids, so sorting by id can't pass for sorting by activation order.
        foreach (var id in (int[])[44, 43, 42]) Succeeded(await player.Mods.Subscribe(id, null, 5));
        var mods = (await player.Mods.List(5)).Mods;
        mods[0].Loadouts![0].ActivationOrder = 7;

        // A single mod is sent, with order 7. The others keep 1 and 2, and the device shows those
        // numbers too.
        Succeeded(await player.Mods.SetActivationOrder(mods[..1], 5));

        Assert.Equal(["43_1 on 1", "42_1 on 2", "44_1 on 7"], await Loadout(player, 5));
        Assert.Equal(["42_1 on 2", "43_1 on 1", "44_1 on 7"], await StoredLoadout(5));
        AssertFails(Error.NotFound.NoModLoadout, await player.Mods.SetActivationOrder(mods, 6));

        // Mod 43 requires 42, so 42 moves ahead of it. The result equals the subscription order
        // 44, 43, 42 with that one swap, and the device then numbers it 0, 1, 2.
        Assert.Equal([44, 42, 43], Succeeded(await player.Mods.ResetActivationOrder(5)).OrderList.Select(entry => entry.ModId));
        Assert.Equal(["42_1 on 1", "43_1 on 2", "44_1 on 0"], await StoredLoadout(5));
    }

    [Fact]
    public async Task A_refused_order_succeeds_only_if_the_device_stored_it()
    {
        var disk = new WatchedDisk();
        var player = await Subscriber(disk.Config);
        Script("POST mods/setOrder", 500, Failure("internal-error", "db-error"), times: 5);

        // The platform refuses and the device has no mod 99 to store the order on, so the
        // platform's error reaches the caller.
        AssertFails(Error.InternalError.DBError, await player.Mods.SetActivationOrder([At(99, 1)]));
        // One negative order rejects the list as a whole: the later check still finds 42 at order
        // 0, not 3.
        AssertFails(
            Error.InvalidInput.InvalidFormat, "mods: Must be an array in the format [{id: number, order: number}]",
            await player.Mods.SetActivationOrder([At(42, 3), At(43, -1)]));
        // The record is written to a partial file that then replaces the real one. Failing that
        // replacement means neither side stored the order, so no local change may be flagged.
        disk.Fail("Replace", "mod.json.zrq-partial");
        AssertFails(Error.InternalError.DBError, await player.Mods.SetActivationOrder([At(43, 3)]));
        Assert.False(player.Mods.HasLocalChanges());
        Assert.Equal(["42_1 on 0", "43_1 on 0"], await StoredLoadout());
        // No refusal is scripted for enabling, so this failure comes from the disk fault that is
        // still active.
        AssertFails(Error.InternalError.FileIOError, "Update cache failed", await player.Mods.Enable(42));

        disk.Fail("Replace", "modsData.zrq-partial");
        AssertFails(Error.InternalError.DBError, await player.Mods.SetActivationOrder([At(43, 4)]));

        disk.Before = null;
        // With the disk working again, the stored order turns the platform's refusal into a
        // success. A new launch must still see the pending change, so the flag has to survive on
        // disk.
        Succeeded(await player.Mods.SetActivationOrder([At(43, 5)]));
        Assert.True(Launch().Mods.HasLocalChanges());
        Assert.Equal(["42_1 on 0", "43_1 on 5"], await StoredLoadout());

        static Mods.ModActivation At(int id, int order) => new() { ModId = id, ActivationOrder = order };
    }

    [Fact]
    public async Task Records_are_read_leniently_from_their_own_folders_below_the_configured_root()
    {
        // Just the first record is usable: the member name's case is ignored, a bad size becomes
        // 0, a bad date null, and the loadouts "x" and 2 are skipped. The others are empty, not an
        // object, without an id, or in a folder whose name isn't the record's id and version.
        Dictionary<string, string> records = new()
        {
            ["42_3"] = """{"ID":42,"version":"3","size":"abc","latestUpdate":"x","loadouts":{"x":{},"2":null,"1":{"enabled":true,"activationOrder":null}},"local":{}}""",
            ["43_1"] = "",
            ["44_1"] = "[1]",
            ["45_1"] = """{"id":45,"version":"1/../../..","loadouts":{"1":{}},"local":{}}""",
            ["46_1"] = """{"name":"..","local":{"type":"WorkInProgress"}}""",
            ["Copy of 47_1"] = """{"id":47,"version":"1","loadouts":{"1":{}},"local":{}}""",
        };
        foreach (var (folder, text) in records)
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(PathOf($"elsewhere/Subscribed/{folder}")).FullName, "mod.json"), text);
        var player = Launch(new Config { Mods = { RootPath = PathOf("elsewhere") } });

        var mod = (await player.Mods.List(1)).Mods.Single();

        Assert.Equal((42, 0ul, null, PathOf("elsewhere/Subscribed/42_3")), (mod.ModId, mod.Size, mod.LatestUpdate, mod.LocalData!.FolderAbsolutePath));
        Assert.Equal([(1, true)], mod.Loadouts!.Select(loadout => (loadout.LoadoutId, loadout.ModIsEnabled)));
    }

    [Fact]
    public async Task Operations_that_need_a_login_send_nothing_without_one()
    {
        var mods = Launch().Mods;
        // Each key is the middle of the expected message, so one assertion covers all entries.
        // Several arguments are empty or name a file that was not created, yet the login error
        // must come first.
        Dictionary<string, Result> results = new()
        {
            ["search for mods created by you"] = await mods.Search(onlyModsByMe: true),
            ["get dependency candidates"] = await mods.GetDependencyCandidates(42),
            ["rate a mod"] = await mods.Rate(42, 3),
            ["get the user rating for a mod"] = await mods.GetUserRating(42),
            ["report a mod"] = await mods.Report(42, Mods.ReportReason.Other, ""),
            ["enable multiple mods"] = await mods.EnableBulk([42]),
            ["disable multiple mods"] = await mods.DisableBulk([42]),
            ["set activation order"] = await mods.SetActivationOrder(new List<Mods.Mod>()),
            ["reset activation order"] = await mods.ResetActivationOrder(),
            ["subscribe to a mod"] = await mods.Subscribe(42),
            ["sync mods"] = await mods.Sync(),
            ["publish a mod"] = await mods.Publish("A", null, null, null, "a.zip"),
            ["publish a WIP mod"] = await mods.PublishWIP("", null),
            ["update a mod"] = await mods.PublishUpdate(42, null, null, null),
            ["update a wip mod"] = await mods.PublishUpdateWIP("", null),
            ["remove the mod"] = await mods.Unpublish(42),
        };

        Assert.All(results, entry => AssertFails(Error.InvalidState.NotLoggedIn, $"In order to {entry.Key}, you must first be logged in", entry.Value));
        Assert.Empty(Requests);
    }

    /// <summary>
    /// Publishes A and B as 42 and 43 and subscribes a new player to both in loadout 0. A config
    /// can be passed to put a watched disk under the player.
    /// </summary>
    private async Task<Context> Subscriber(Config? config = null)
    {
        var player = await NewPlayer(config: config);
        foreach (var name in (string[])["A", "B"]) Succeeded(await player.Mods.Subscribe(await Publish(name)));
        return player;
    }
}

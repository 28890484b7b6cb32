/*
 * Checks, through the SDK's public context, the rules that stored player data obeys: it needs a
 * login, accepts only harmless paths, stays within one account and game, and survives the merge of
 * a guest into an account. Tests set up data with NewPlayer, NewGuest and Store, then look at
 * results, at the requests that went out, or at the platform's tables. Device names matter,
 * because each device has its own save folder and LogInAndMerge must run on the guest's device.
 */
namespace ZRQ.Tests;

/// <summary>The rules that profiles, achievements, cloud saves and key-value storage share.</summary>
public sealed class PlayerDataTests : PlatformTest
{
    [Fact]
    public async Task Nothing_is_sent_without_a_login()
    {
        var context = Launch();
        var files = context.DataStorage.CloudSave;
        var store = context.DataStorage.KeyValue;

        Result[] results =
        [
            await context.Profile.Get(), await context.Profile.CreateGameDisplayName("Ann"), await context.Profile.CreateSocialDisplayName("Ann"),
            await context.Achievements.Register("roads", new()), await files.ListEntries(), await files.Upload("a", "a"), await files.Download("a", "a"),
            await files.Delete("a"), await store.Get("a"), await store.Get(["a"]), await store.GetAll(), await store.Set("a", "1"),
            await store.Delete("a"), await store.DeleteAll(),
        ];

        Assert.All(results, result => AssertFails(Error.InvalidState.NotLoggedIn, result));
        // An empty list leaves nothing to ask for, so it succeeds even without a login, whereas
        // Get(["a"]) above fails.
        Assert.Empty(Succeeded(await store.Get([])).Entries!);
        Succeeded(await files.Delete(Array.Empty<string>()));
        Assert.Empty(Requests);
    }

    [Fact]
    public async Task A_key_or_remote_path_that_could_address_another_resource_is_not_sent()
    {
        var context = await NewPlayer();
        var files = context.DataStorage.CloudSave;
        var store = context.DataStorage.KeyValue;
        // The local file must exist, so that an upload can fail only because of its remote path.
        WriteSave("dev-1", "a");
        // Besides blanks, the list covers dot segments, queries, fragments, absolute addresses,
        // control characters and text that is not valid Unicode. Escaped forms matter too:
        // "a%2F.." contains no "/.." as written but decodes to "a/..".
        string?[] paths =
        [
            null, " ", "a b", ".", "..", "a/../..", "%2e", ".%2E/x", "a%2F..", "?x", "#x", "a?public=True", "/", "//host/a", "http://host/a", "a\\b",
            "a\n", "100%", "a\u202E", "\uD800",
        ];

        foreach (var path in paths)
        {
            // The batch puts a valid key before the bad one, so one bad key must stop the whole
            // Set and not just its own entry.
            Result[] results =
            [
                await store.Get(path), await store.Delete(path), await store.Set([new("valid", "1"), new(path, "2")]),
                await files.Upload("a.sav", path), await files.Download(path, "b.sav"), await files.Delete(path),
            ];
            Assert.All(results, result => AssertFails(Error.InvalidInput.InvalidFormat, result));
        }

        Assert.Equal(
            "Parameter 'key' is invalid format and should be in accordance with RFC 3986 and RFC 3987: \"\"", (await store.Delete("")).Error?.Details);
        Assert.Empty(Requests);
    }

    [Fact]
    public async Task Another_player_or_game_neither_sees_nor_changes_stored_data()
    {
        var ann = await NewPlayer();
        await Store(ann, "dev-1", "a", "secret");
        // This is Ann's own account in another game, so only the namespace separates it from her
        // data; Bob, below, differs by account instead.
        var otherGame = Launch(device: "dev-2", gameNamespace: "other");
        await otherGame.Account.Login(Email());

        foreach (var storage in new[] { otherGame.DataStorage, (await NewPlayer("bob", "dev-2")).DataStorage })
        {
            Assert.Empty(Succeeded(await storage.CloudSave.ListEntries()).Entries);
            AssertFails(Error.NotFound.NoResource, await storage.CloudSave.Download("a", "b.sav"));
            AssertFails(Error.NotFound.NoResource, await storage.CloudSave.Delete("a"));
            // With nothing stored, GetAll gives null entries, while ListEntries above gives an
            // empty list.
            Assert.Null(Succeeded(await storage.KeyValue.GetAll()).Entries);
            WriteSave("dev-2", "overwritten");
            // The writes reuse Ann's path and key, and DeleteAll follows, so any leak would
            // replace or remove what she stored.
            Succeeded(await storage.CloudSave.Upload("a.sav", "a"));
            Succeeded(await storage.KeyValue.Set("a", "overwritten"));
            Succeeded(await storage.KeyValue.DeleteAll());
        }

        // The download goes to b.sav because Store left "secret" in a.sav, which would match even
        // if nothing were downloaded.
        Succeeded(await ann.DataStorage.CloudSave.Download("a", "b.sav"));
        Assert.Equal("secret", File.ReadAllText(PathOf("dev-1/Tivane/cloudsaves/b.sav")));
        Assert.Equal("secret", (await ann.DataStorage.KeyValue.Get("a")).Entry?.Value);
    }

    [Fact]
    public async Task A_merge_brings_the_guests_data_into_the_account()
    {
        var ann = await NewPlayer(device: "dev-2");
        await Store(ann, "dev-2", "mine", "1");
        await ann.Profile.CreateSocialDisplayName("Ann");
        await ann.Achievements.Register("roads", new() { Value = 7 });
        // Both sides hold "2" under this key. Equal values do not block a merge, unlike the "1"
        // and "2" of the failing merges below.
        await ann.DataStorage.KeyValue.Set("guests", "2");
        var guest = await NewGuest();
        await Store(guest, "dev-1", "guests", "2");
        await guest.Profile.CreateSocialDisplayName("Guest");
        await guest.Profile.CreateGameDisplayName("Mayor");
        await guest.Achievements.Register("roads", new() { Value = 3, IsAchieved = true });

        Succeeded(await LogInAndMerge());

        var profiles = await ann.Profile.Get();
        // Both have a social name and the account's wins; only the guest has a game name, so that
        // one moves over.
        Assert.Equal(("Mayor", "Ann"), (profiles.Game!.DisplayName, profiles.Social!.DisplayName));
        // Value 7 comes from Ann and IsAchieved from the guest, so the merge combines the two
        // records instead of choosing one.
        Assert.True((await ann.Achievements.List()).Achievements!["roads"].Progress is { IsAchieved: true, Value: 7 });
        Assert.Equal(["guests", "mine"], (await ann.DataStorage.KeyValue.GetAll()).Entries!.Select(entry => entry.Key));
        Assert.Equal(1, Succeeded(await ann.DataStorage.CloudSave.Download("guests", "b.sav")).Size);
    }

    /// <summary>
    /// Both accounts start with a file and a value named "a" that differ, and each SQL text leaves
    /// one obstacle. The first deletes the values, so the files still collide. The second renames
    /// each file to its row's id, so the values still collide. The third removes both collisions
    /// but sets each size to 200,000,000, so the merged account would hold 400,000,000.
    /// </summary>
    [Theory]
    [InlineData("DELETE FROM publisher_values")]
    [InlineData("UPDATE publisher_cloud_saves SET path = id")]
    [InlineData("UPDATE publisher_cloud_saves SET path = id, size = 200000000; DELETE FROM publisher_values")]
    public async Task A_merge_that_would_lose_a_file_or_a_value_or_exceed_the_quota_fails(string removeOtherConflicts)
    {
        await Store(await NewPlayer(device: "dev-2"), "dev-2", "a", "1");
        await Store(await NewGuest(), "dev-1", "a", "2");
        Query(removeOtherConflicts);

        Assert.False((await LogInAndMerge()).Success);

        // Two owners and two stored files remain, so the failed merge moved and deleted no file.
        Assert.Equal(2, Query("SELECT DISTINCT account FROM publisher_cloud_saves").Count);
        Assert.Equal(2, StoredFiles.Count);
    }

    private async Task<Context> NewGuest()
    {
        var guest = Launch();
        Succeeded(await guest.Account.Create(new Credential.Shadow()));
        return guest;
    }

    /// <summary>
    /// Launch defaults to dev-1, where NewGuest made its account, and Email() defaults to Ann. On
    /// another device there would be no guest to merge.
    /// </summary>
    private async Task<Result> LogInAndMerge() => await Launch(new Config { Shadow = { Enabled = true, AutoMerge = true } }).Account.Login(Email());

    /// <summary>Stores the text both as a cloud save and as a value.</summary>
    private async Task Store(Context context, string device, string path, string text)
    {
        // Every call overwrites the same local a.sav; the path names only the remote file and the
        // key.
        WriteSave(device, text);
        Succeeded(await context.DataStorage.CloudSave.Upload("a.sav", path));
        Succeeded(await context.DataStorage.KeyValue.Set(path, text));
    }

    private void WriteSave(string device, string text) =>
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(PathOf($"{device}/Tivane/cloudsaves")).FullName, "a.sav"), text);
}

/*
 * Checks how an author's local work-in-progress mod gets from its folder to the platform.
 * RegisterWIP creates a folder with a mod.json record under a guid, UpdateWIP names the files in
 * it, and PublishWIP uploads those files one by one before it sends the publish request. The tests
 * look at the requests sent, the record on disk and the log as well as the result, because several
 * failures must stop at a certain step. Prepare builds the folder that they start from.
 */
namespace ZRQ.Tests;

public sealed class ModPublishingTests : ModTest
{
    private const string UploadsFailed = "Couldn't upload all files to the backend";

    [Fact]
    public async Task A_work_in_progress_mod_is_published_and_updated_from_its_folder()
    {
        var author = await NewAuthor("ann");
        var (guid, folder) = Prepare(author);

        Assert.Equal(42, Succeeded(await author.Mods.PublishWIP(guid, "1.0")).ModId);

        // The file name has a space, a # and a non-ASCII letter. They are escaped in the URL, with
        // å as its two UTF-8 bytes, but stay plain in the publish body and in the transfer id
        // below.
        Assert.Contains($"PUT mods/content/vantor/{guid}/content/a%20%23%C3%A5.zip", Requests);
        // The comparison is exact, including member order. The raw string is wrapped for reading
        // only, so its line breaks are removed first.
        Assert.Equal(
            $$"""
            {"modName":"{{guid}}","displayName":"Bridges","gameName":"vantor","os":"Android_Handheld","arch":"Any","recommendedGameVersion":"1.0",
            "shortDescription":"Short","contentFileName":"a #å.zip","thumbnail":"t.png","screenshotNames":["s 1.png"],"backgroundColor":"#000000","dependencies":[]}
            """.ReplaceLineEndings(""),
            Peer.Requests.Last().Text);
        var transfer = author.GetTransfers(ETransferType.Upload, ETransferState.Successful, ETransferServiceType.Mods).Single();
        Assert.Equal(($"vantor/{guid}/content/a #å.zip", 3ul), (transfer.Id, transfer.Size));
        // The platform's id is written back to the record, which is how a later update by guid
        // knows which mod it belongs to.
        Assert.Equal(42, (int)Metadata($"WorkInProgress/{guid}")["id"]!);
        Assert.Equal([guid], (await Launch(device: "visitor").Mods.Search()).Mods!.Select(mod => mod.Name));

        // With the platform restarted and a fresh login, the updates below can rely only on what
        // both sides have stored.
        RestartPlatform();
        author = await Login();
        File.WriteAllText(Path.Combine(folder, "a #å.zip"), "two");
        // The changed zip is not uploaded here because updateContent is not set, so version 2
        // still delivers "one". Only the next update, which sets it, delivers "two".
        Assert.Equal(2, Succeeded(await author.Mods.PublishUpdateWIP(guid, null, screenshotsFilenamesToRemove: ["s 1.png"])).ModVersion);
        Assert.Equal(3, Succeeded(await author.Mods.PublishUpdateWIP(guid, null, updateContent: true, screenshotsFilenamesToAddOrUpdate: ["t.png"])).ModVersion);

        var player = await NewPlayer("bob", "dev-2");
        // Uses the version number as the loadout too, so the three subscriptions do not replace
        // each other. The images are the same for each version, unlike the content. Thumbnail and
        // screenshot are both called t.png by now, and as they share a folder on the player's
        // device, the thumbnail is stored as t-2.png.
        foreach (var (version, content) in ((int, string)[])[(1, "one"), (2, "one"), (3, "two")])
        {
            Succeeded(await player.Mods.Subscribe(42, $"{version}", version));
            var mod = (await player.Mods.List(version)).Mods.Single();
            Assert.Equal((content, "t.png", "t-2.png"), (Content(mod), mod.LocalData!.ScreenshotsFilenames!.Single(), mod.LocalData.ThumbnailFilename));
        }
    }

    [Fact]
    public async Task A_work_in_progress_mod_is_edited_switched_and_deleted_without_the_platform()
    {
        var game = Launch();
        var (guid, folder) = Prepare(game);

        Succeeded(game.Mods.UpdateWIP(guid, longDescription: "Long", thumbnailFilename: "t.png"));
        Succeeded(game.Mods.Disable(guid));

        // A new launch has to read the mod from disk. It is listed for loadout 9, which nothing
        // was put into, so a work-in-progress mod does not depend on the loadout asked for.
        var mod = (await Launch().Mods.List(9)).Mods.Single();
        Assert.Equal((0, guid, "Bridges", "Short", "Long", 7ul), (mod.ModId, mod.Name, mod.DisplayName, mod.ShortDescription, mod.LongDescription, mod.Size));
        // The content file name is null although UpdateWIP has set one: for an own copy the folder
        // is what a game uses.
        Assert.Equal((folder, null, "t.png"), (mod.LocalData!.FolderAbsolutePath, mod.LocalData.ContentFilename, mod.LocalData.ThumbnailFilename));
        // Id 0 and the empty version mean not yet published, and -1 is the activation order of an
        // own copy.
        Assert.Equal(["0_ off -1"], await StoredLoadout());
        Succeeded(game.Mods.Enable(guid));
        Assert.Equal(["0_ on -1"], await StoredLoadout());

        Succeeded(game.Mods.UnregisterWIP(guid));
        Assert.Empty(Entries(ModsPath("WorkInProgress")));
        AssertFails(Error.NotFound.NoMod, $"The specified guid {guid} does not exist", game.Mods.Enable(guid));
        // Unlike Enable, an update of an unknown guid succeeds and only leaves a line in the log.
        Succeeded(game.Mods.UpdateWIP(guid));
        Assert.Contains($"WIP Guid {guid} cannot be found in cache. Not registered?", LogText);
        // The game never logged in, and none of the steps above may have tried to reach the
        // platform.
        Assert.Empty(Requests);
    }

    [Fact]
    public void Unregistering_anything_but_a_guid_deletes_nothing()
    {
        var game = Launch();
        var (guid, folder) = Prepare(game);

        // Several of these would resolve to a real folder, such as the parent of the mods or the
        // mod itself, and a recursive delete would take it. Even the right guid with a slash after
        // it is refused.
        foreach (var text in (string?[])[null, "", " ", ".", "..", $"{guid}/..", $"{guid}/", folder])
            AssertFails(Error.InternalError.FileIOError, "File operation error", game.Mods.UnregisterWIP(text!));

        // The three files from Prepare and mod.json.
        Assert.Equal(4, Entries(folder).Count);
    }

    [Fact]
    public async Task Names_that_leave_the_folder_are_neither_stored_nor_uploaded()
    {
        var author = await NewAuthor("ann");
        var (guid, folder) = Prepare(author);
        const string secret = "../../../tokenKey";

        // NewFile returns a path and not a bare name, so it points outside the mod's folder.
        AssertFails(Error.InvalidInput.InvalidFormat, author.Mods.UpdateWIP(guid, screenshotsFilenames: [NewFile("a.png", "")]));
        AssertFails(Error.InvalidInput.InvalidFormat, await author.Mods.PublishUpdateWIP(guid, null, screenshotsFilenamesToAddOrUpdate: [secret]));
        Assert.Empty(Requests);

        var record = Path.Combine(folder, "mod.json");
        // Writing to the record directly gets round the check in UpdateWIP, so publishing has to
        // check the names it reads as well. The new login makes sure that the edited record is
        // what gets read.
        File.WriteAllText(record, File.ReadAllText(record).Replace("t.png", secret));
        AssertFails(Error.InvalidInput.InvalidFormat, await (await Login()).Mods.PublishWIP(guid, null));
        Assert.DoesNotContain(Requests, request => request.Contains("mods"));
    }

    [Fact]
    public async Task Publishing_needs_a_social_name()
    {
        var player = await NewPlayer();
        // A display name for the game alone is not enough; both ways of publishing ask for the
        // social one, and do so before anything is uploaded.
        Succeeded(await player.Profile.CreateGameDisplayName("Ann"));

        AssertFails(Error.NotFound.NoProfile, "No social profile exists for the account", await player.Mods.PublishWIP(Prepare(player).Guid, null));
        AssertFails(Error.NotFound.NoProfile, await player.Mods.Publish("A", null, null, null, NewFile("a.zip", "a")));

        Assert.DoesNotContain(Requests, request => request.Contains("mods"));
    }

    [Theory]
    [InlineData("a #å.zip")]
    [InlineData("t.png")]
    [InlineData("s 1.png")]
    public async Task A_missing_file_stops_the_publication_which_can_be_repeated(string name)
    {
        var author = await NewAuthor("ann");
        var (guid, folder) = Prepare(author);
        var path = Path.Combine(folder, name);
        File.Delete(path);

        AssertFails(Error.InternalError.InternalError, UploadsFailed, await author.Mods.PublishWIP(guid, null));

        Assert.Contains($"Error during uploading {path}", LogText);
        // The two requests are the uploads of the files that exist. A publish request would make
        // it three, so the failed upload has prevented it.
        Assert.Equal(2, Requests.Count(request => request.Contains("mods")));
        File.WriteAllText(path, "back");
        Succeeded(await author.Mods.PublishWIP(guid, null));
        // Two files were uploaded twice, yet there are three rows: a repeated upload replaces the
        // earlier one.
        Assert.Equal(3, Query("SELECT 1 FROM publisher_mod_files").Count);
    }

    [Fact]
    public async Task A_refused_deletion_stops_only_the_update_of_a_work_in_progress_mod()
    {
        var author = await NewAuthor("ann");
        var (guid, _) = Prepare(author);
        Succeeded(await author.Mods.PublishWIP(guid, null));
        // Answers the next two deletions with an error, which covers both updates below.
        Script("DELETE mods/content", 500, Failure("internal-error", "db-error"), times: 2);

        AssertFails(Error.InternalError.DBError, await author.Mods.PublishUpdateWIP(guid, null, screenshotsFilenamesToRemove: ["s 1.png"]));
        // Version 2 shows that the refused update before it created none. Here the failed deletion
        // is only logged, and the request still lists the screenshot as removed, so the mod loses
        // it all the same.
        Assert.Equal(2, Succeeded(await author.Mods.PublishUpdate(42, null, null, null, screenshotsFilenamesToRemove: ["s 1.png"])).ModVersion);

        Assert.Equal(
            """{"modId":"42","arch":"Any","screenshotsToAdd":[],"screenshotsToRemove":["s 1.png"],"dependencies":[]}""", Peer.Requests.Last().Text);
        Assert.Contains("Delete file failed", LogText);
        Assert.Empty((await author.Mods.GetDetails(42)).Mod!.Screenshots!);
    }

    [Fact]
    public async Task Failed_writes_of_the_record_are_reported()
    {
        var disk = new WatchedDisk();
        var author = await NewAuthor("ann", config: disk.Config);
        var (guid, _) = Prepare(author);
        // The record is written to a partial file that then replaces mod.json. The failure is set
        // up after Prepare, which needs working writes.
        disk.Fail("Replace", "mod.json.zrq-partial");

        var published = await author.Mods.PublishWIP(guid, null);

        // The platform has accepted the mod by the time the record is written, so the result is a
        // failure that still carries the id.
        Assert.Equal((false, 42), (published.Success, published.ModId));
        Assert.StartsWith("Published successfully, but setting ModId in cache failed.", published.Error!.Details);
        AssertFails(Error.InternalError.FileIOError, "Update WIP mod failed write change to disk", author.Mods.UpdateWIP(guid));
        AssertFails(Error.InternalError.FileIOError, "Register WIP mod failed write to disk", author.Mods.RegisterWIP("B"));
        // The failed registration of B must not leave a second mod behind.
        Assert.Single((await author.Mods.List()).Mods);
    }

    [Fact]
    public async Task An_authors_subscription_and_own_copy_do_not_affect_each_other()
    {
        var author = await NewAuthor("ann");
        var (guid, folder) = Prepare(author);
        Succeeded(await author.Mods.PublishWIP(guid, null));
        Succeeded(await author.Mods.Subscribe(42));

        Succeeded(await author.Mods.Disable(42));
        // Both entries have id 42 and differ in the version: 42_1 is the subscription, 42_ the own
        // copy. Disabling by id reaches the subscription only.
        Assert.Equal(["42_1 off 0", "42_ on -1"], await StoredLoadout());

        Succeeded(await author.Mods.Unsubscribe(42));
        Succeeded(await author.Mods.Sync());
        Assert.Equal(["42_ on -1"], await Loadout(author));
        // Sync removes the folders of ended subscriptions, but the author's files must outlive it.
        Assert.Equal(4, Entries(folder).Count);
    }

    /// <summary>
    /// Registers a mod and fills its folder; it needs no login. The files come between the two
    /// calls because the folder is known only once RegisterWIP returns. Each file holds 3 bytes
    /// while the registered size is 7, so a test can tell a size that was passed on from one that
    /// was measured.
    /// </summary>
    private static (string Guid, string Folder) Prepare(Context game)
    {
        var mod = Succeeded(game.Mods.RegisterWIP("Bridges", "Short", size: 7));
        foreach (var name in (string[])["a #å.zip", "t.png", "s 1.png"]) File.WriteAllText(Path.Combine(mod.Path!, name), "one");
        Succeeded(game.Mods.UpdateWIP(mod.Guid!, contentFilename: "a #å.zip", thumbnailFilename: "t.png", screenshotsFilenames: ["s 1.png"]));
        return (mod.Guid!, mod.Path!);
    }
}

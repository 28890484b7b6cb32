/*
 * Checks what players see of the mods on the platform: search results, details, dependencies and
 * removed mods. Most tests publish mods as one author, act as other players and compare the
 * answers, so ids follow publishing order from 42 and the counts depend on every earlier step in
 * the test. The last test replaces the platform's answers with scripted ones to show how malformed
 * values are read.
 */
namespace ZRQ.Tests;

public sealed class ModCatalogueTests : ModTest
{
    [Fact]
    public async Task A_search_filters_sorts_and_pages()
    {
        await Publish("Bridges", tags: ["Roads"]);
        await Publish("alleys", tags: ["Roads", "Maps"]);
        await Publish("Cedars");
        var player = await NewAuthor("ann");
        Succeeded(await player.Mods.Publish("Docks", null, "Near bridges", null, NewFile("a.zip", "a"), "Any"));
        // This mod is for another system than the searching device, so it must be missing from
        // every result below, even from the player's own mods, and the total stays 4.
        Succeeded(await player.Mods.Publish("Elsewhere", null, null, null, NewFile("a.zip", "a"), "Windows"));
        // One subscription and one rating on different mods give the popularity and rating sorts
        // different winners: Cedars and alleys.
        Succeeded(await player.Mods.Subscribe(44));
        Succeeded(await player.Mods.Rate(43, 4));
        var mods = player.Mods;

        // Sorting by name ignores case, or "alleys" would come after the capitalised names.
        Assert.Equal("alleys Bridges Cedars Docks", await Names(mods.Search()));
        // The exact body pins the defaults of a search without arguments. It reads the last
        // request, so no other call may come between the two.
        Assert.Equal(
            """{"osList":["Android_Handheld"],"arch":"Any","gameNames":["vantor"],"sortBy":"displayName","orderBy":"asc","includeDependants":false}""",
            Peer.Requests.Last().Text);
        // Docks matches through its description "Near bridges", and the match ignores case.
        Assert.Equal("Bridges Docks", await Names(mods.Search("BRIDGE")));
        // A mod needs all the tags asked for: Bridges has Roads but not Maps and drops out.
        Assert.Equal("alleys", await Names(mods.Search(tags: ["Maps", "Roads"])));
        Assert.Equal("Docks", await Names(mods.Search(onlyModsByMe: true)));
        Assert.Equal("Cedars alleys Bridges", await Names(mods.Search(sortBy: Mods.SortMethod.Created, orderBy: Mods.SearchOrder.Descending, author: "maker")));
        Assert.Equal("alleys", await Names(mods.Search(pageSize: 1, sortBy: Mods.SortMethod.Rating, orderBy: Mods.SearchOrder.Descending)));
        Assert.Equal("Cedars", await Names(mods.Search(pageSize: 1, sortBy: Mods.SortMethod.Popularity, orderBy: Mods.SearchOrder.Descending)));
        // Cedars is the only mod the player subscribed to, so it comes ahead of mods without an
        // activation order.
        Assert.Equal("Cedars", await Names(mods.Search(pageSize: 1, sortBy: Mods.SortMethod.ActivationOrder)));
        // An update without new values still renews the update time, which moves Bridges from
        // first to last in the next check.
        Succeeded(await (await Author()).Mods.PublishUpdate(42, null, null, null));
        Assert.Equal("alleys Cedars Docks Bridges", await Names(mods.Search(sortBy: Mods.SortMethod.Updated)));
        // Four results in pages of three leave one for page 2. A page past the end has no mods but
        // still reports the full count.
        Assert.Equal("Docks", await Names(mods.Search(page: 2, pageSize: 3)));
        Assert.Equal(4, (await mods.Search(page: 9)).TotalCount);
        // The percent sign is searched for as plain text, not as a wildcard, and an empty result
        // gives null instead of an empty list.
        Assert.Null(Succeeded(await mods.Search("%")).Mods);

        var own = (await mods.Search("Cedars")).Mods!.Single();
        // The content is the text "Cedars 1", hence 8 bytes.
        Assert.Equal((true, true, "1", 8ul), (own.IsSubscribed, own.IsEnabled, own.Version, own.Size));
        Assert.NotNull(own.SubscriptionDate);
        // A launch without login sends no Authorization header, so the platform can't tell whose
        // subscription to show.
        Assert.False((await Launch().Mods.Search("Cedars")).Mods!.Single().IsSubscribed);
        Assert.False(Peer.Requests.Last().Headers.ContainsKey("Authorization"));

        static async Task<string> Names(Task<Mods.Result.Search> search) => string.Join(' ', Succeeded(await search).Mods!.Select(mod => mod.DisplayName));
    }

    [Fact]
    public async Task Details_show_what_was_published_rated_and_subscribed()
    {
        await Publish("Base");
        await Publish(tags: ["Roads"], dependencies: Requires(42));
        var author = await Author();
        // The second entry has id 0 and just a name, which the platform must resolve to mod 42.
        // The DLC entry has no mod id and is read back as -1.
        List<Mods.ModDependency> required = [new() { Type = Mods.DependencyType.Dlc, DisplayName = "winter" }, .. Requires(0, "Base")];
        // Null for the short description leaves "Short" in place, while the new content creates
        // version 2 with 3 bytes.
        Succeeded(await author.Mods.PublishUpdate(
            43, "2.0", null, "Longer", contentAbsolutePath: NewFile("b.zip", "123"), backgroundColor: "#112233", dependencies: required,
            changeLog: "Smaller", forumLink: "https://example.com/t"));
        var player = await NewPlayer();
        Succeeded(await player.Mods.Subscribe(43, "1", 5));
        Succeeded(await author.Mods.Rate(43, 5));
        Succeeded(await player.Mods.Rate(43, 1));
        // A second rating replaces the player's first: 5 and 2 average 3.5, shown as 4 from two
        // ratings. Counting all three would give 8 / 3, shown as 3.
        Assert.Equal(4, (await player.Mods.Rate(43, 2)).AverageRating);
        AssertFails(Error.InvalidInput.InvalidFormat, await player.Mods.Rate(43, 6));
        // One player reports the same mod once per reason and once more with a text. The table
        // must end with one row holding the last report.
        foreach (var reason in Enum.GetValues<Mods.ReportReason>()) Succeeded(await player.Mods.Report(43, reason, null));
        Succeeded(await player.Mods.Report(43, Mods.ReportReason.DoesNotWork, "Falls down"));
        // Everything read from here on must have been saved by the platform rather than kept in
        // its memory.
        RestartPlatform();

        var mod = Succeeded(await player.Mods.GetDetails(43)).Mod!;

        Assert.Equal(
            ("Bridges", "Maker", "Short", "Longer", "2.0", "2", 3ul, "#112233", "https://example.com/t", "Roads"),
            (mod.DisplayName, mod.Author, mod.ShortDescription, mod.LongDescription, mod.RequiredGameVersion, mod.Version, mod.Size, mod.Background,
                mod.ForumLink, mod.Tags!.Single()));
        Assert.Equal((4, 2, 1, 2), (mod.Rating, mod.RatingsTotal, mod.SubscriptionsTotal, (await player.Mods.GetUserRating(43)).Rating));
        Assert.Equal(["Dlc -1 winter", "Mod 42 Base"], mod.Dependencies!.Select(entry => $"{entry.Type} {entry.Id} {entry.DisplayName}"));
        Assert.Equal(["1 9 ", "2 3 Smaller"], mod.Changelog!.Select(change => $"{change.Version} {change.Size} {change.Details}"));
        Assert.Equal([(5, "1", true)], mod.Loadouts!.Select(loadout => (loadout.LoadoutId, loadout.Version!, loadout.ModIsEnabled)));
        // The player subscribed to version 1, so the local content stays "Bridges 1" although the
        // details describe version 2.
        Assert.Equal("Bridges 1", Content(mod));
        Assert.Equal((false, true, true), (mod.Actions!.Edit, mod.Actions.Enable, (await author.Mods.GetDetails(mod)).Mod!.Actions!.Edit));
        Assert.Equal(["1 9", "2 3"], (await player.Mods.GetVersions(43)).Versions!.Select(version => $"{version.Id} {version.Size}"));
        Assert.Equal(["43|doesnotwork|Falls down"], Query("SELECT mod, reason, description FROM publisher_mod_reports"));
        var game = Succeeded(await player.Mods.GetGameData());
        Assert.Equal("zip Maps Roads", string.Join(' ', game.Tags.Prepend(game.Extension)));
        Assert.DoesNotContain("L3_Error", LogText);
    }

    [Fact]
    public async Task Dependencies_are_listed_in_load_order_and_cannot_form_a_cycle()
    {
        await Publish("A");
        await Publish("B", dependencies: Requires(42));
        await Publish("C", dependencies: [.. Requires(43), .. Requires(42)]);
        await Publish("D");
        var mods = (await Author()).Mods;
        Succeeded(await mods.Subscribe(43));

        var required = Succeeded(await mods.GetAllDependencies([44, 45])).Dependencies;

        // Mod 42 is needed by both 43 and 44 but appears once, ahead of 43, which needs it.
        // Subscribing to 43 doesn't mark 42 as subscribed.
        Assert.Equal(["42 A 0 3 False", "43 B 1 3 True"], required.Select(mod => $"{mod.Id} {mod.DisplayName} {mod.ActivationOrder} {mod.Size} {mod.IsSubscribed}"));
        // Candidates for 43 leave out 43 itself and 44, which already depends on it.
        Assert.Equal([42, 45], (await mods.GetDependencyCandidates(43)).Dependencies.Select(mod => mod.Id));
        Assert.Equal([44], (await mods.GetDependencyCandidates(0, "c", 1)).Dependencies.Select(mod => mod.Id));
        // This would close the cycle 42, 44, 43, 42.
        AssertFails(Error.InvalidInput.InvalidFormat, await mods.PublishUpdate(42, null, null, null, dependencies: Requires(44, "C")));

        // A namesake must not take the place of a requirement.
        await Publish("A");
        // Two mods are now called A. Mod 43 already requires 42 and keeps it, whereas the same
        // argument is refused for 45, which has no requirement yet.
        Succeeded(await mods.PublishUpdate(43, null, null, null, dependencies: Requires(42, "A")));
        Assert.Equal(42, (await mods.GetAllDependencies([43])).Dependencies.Single().Id);
        AssertFails(Error.InvalidInput.InvalidFormat, await mods.PublishUpdate(45, null, null, null, dependencies: Requires(42, "A")));
    }

    [Fact]
    public async Task A_removed_mod_is_gone_for_all_but_its_author_and_subscribers()
    {
        await Publish();
        var author = await Author();
        var subscriber = await NewPlayer();
        var stranger = await NewPlayer("bob", "dev-2");
        Succeeded(await subscriber.Mods.Subscribe(42));

        Succeeded(await author.Mods.Unpublish(42));

        // A player without a subscription gets the same answers as for a mod that never existed,
        // in search, details, subscribing and versions.
        Assert.Null((await stranger.Mods.Search()).Mods);
        AssertFails(Error.NotFound.NoMod, await stranger.Mods.GetDetails(42));
        AssertFails(Error.NotFound.NoMod, await stranger.Mods.Subscribe(42));
        AssertFails(Error.NotFound.NoMod, "The mod id 42 does not exist", await stranger.Mods.GetVersions(42));
        AssertFails(Error.InvalidState.ModDisabled, await author.Mods.PublishUpdate(42, null, null, null));
        // A subscriber still gets the details, marked as removed, although the stored content is
        // deleted.
        Assert.Equal(Mods.ModState.Removed, (await subscriber.Mods.GetDetails(42)).Mod!.State);
        Assert.Empty(Query("SELECT 1 FROM publisher_mod_files"));
    }

    [Fact]
    public async Task Odd_responses_are_read_as_far_as_they_go()
    {
        var mods = Launch().Mods;
        // Covers values of the wrong type: an unreadable id becomes -1, an unreadable date still
        // counts as subscribed but without a date, an unknown state counts as published, and the
        // null entry is skipped. Commas in a size are accepted, while a negative size becomes 0
        // and is logged.
        Script("POST mods", 200, """
            {"result":"OK","TOTALCOUNT":3,"mods":[
                {"modId":"x","installed":"soon","rating":null,"state":"new","metadata":{"size_in_memory":"1,048,576"}},
                null,
                {"modId":" 7 ","state":"rejectedVirus","metadata":{"size_in_memory":"-3"}}]}
            """);
        Script("GET mods/games", 200, """{"result":"OK"}""");
        Script("GET mods", 200, """{"result":"OK","modDetail":{"modId":"7"}}""");

        var found = Succeeded(await mods.Search()).Mods!;

        Assert.Equal(
            ["-1 True  Published 1048576", "7 False  Rejected 0"], found.Select(mod => $"{mod.ModId} {mod.IsSubscribed} {mod.SubscriptionDate} {mod.State} {mod.Size}"));
        Assert.Contains("Backend returned invalid size for mod id 7", LogText);
        AssertFails(Error.InternalError.InternalError, "No games returned", await mods.GetGameData());
        // The cast picks the overload that takes an id. Null is sent as -1, and a missing
        // changelog is read as an empty list.
        Assert.Empty(Succeeded(await mods.GetDetails((int?)null)).Mod!.Changelog!);
        Assert.Equal("GET mods?arch=Any&modId=-1", Requests[^1]);
    }
}

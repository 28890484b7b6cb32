/*
 * Exercises the mod platform's server rules, partly through SDK calls and partly through
 * hand-built HTTP requests that the SDK would not send. Each test publishes through helpers of the
 * base class, where the first mod gets id 42 and the next 43. The two tests on foreign players and
 * invalid requests share a pattern: set everything up, dump the database, make the calls, then
 * require an identical dump. Raw requests go through Call, which also checks the shape of an error
 * reply, and AssertRejected adds the demand for a 4xx status.
 */
using System.Net;
using System.Text;
using Newtonsoft.Json.Linq;

namespace ZRQ.Tests;

public sealed class ModPlatformTests : ModTest
{
    /// <summary>
    /// A well-formed guid that files are uploaded under without a mod being published by that name,
    /// so those uploads stay drafts.
    /// </summary>
    private const string Draft = "0f8fad5b-d9cb-469f-a165-70867728950e";
    /// <summary>
    /// Members of a publish body without the surrounding braces, so that a test can put its own
    /// modName before them and append further members such as dependencies.
    /// </summary>
    private const string Publication = """ "gameName":"vantor","displayName":"A","os":"Any","contentFileName":"a.zip" """;

    [Fact]
    public async Task Nobody_reads_or_changes_what_belongs_to_another_player()
    {
        await Publish();
        // The published mod's name is part of its upload path, so the intruder needs it to aim at
        // the content of an existing mod rather than at a new draft.
        var name = Query("SELECT name FROM publisher_mods").Single();
        var author = await Author();
        Succeeded(await author.Mods.Subscribe(42));
        Succeeded(await author.Mods.Rate(42, 5));
        Assert.Equal(HttpStatusCode.OK, await Call(author, $"PUT mods/content/vantor/{Draft}/thumbnail/a.png", "secret"));
        Assert.Equal(HttpStatusCode.OK, await Call(author, $"PUT mods/content/vantor/{Draft}/content/a.zip", "secret"));
        // The draft thumbnail's number is requested below as if it were an image of public mod 42.
        // Knowing the number must not be enough to read a file that is not part of that mod.
        var draft = Query("SELECT number FROM publisher_mod_files WHERE name = 'a.png'").Single();
        var intruder = await NewAuthor("eve");
        // Taken after the intruder's account exists, because creating it writes to the database
        // and would make the final comparison fail.
        var before = DumpDatabase();

        AssertFails(Error.NotAuthorized.ForbiddenAccess, await intruder.Mods.PublishUpdate(42, null, "Mine", null, screenshotsFilenamesToRemove: ["shot.png"]));
        AssertFails(Error.NotAuthorized.ForbiddenAccess, await intruder.Mods.Unpublish(42));
        AssertFails(Error.NotFound.NoModLoadout, await intruder.Mods.DisableBulk([42]));
        await AssertRejected(intruder, $"PUT mods/content/vantor/{name}/content/content.zip", "x");
        await AssertRejected(intruder, "POST mods/publish", $$"""{"modName":"{{Draft}}",{{Publication}}}""");
        await AssertRejected(intruder, $"GET repository/mods/42/images/{draft}/a.png");
        // The replies to this and the next two calls are not checked, since a call that finds
        // nothing of the intruder's own may succeed. What counts is that the dump at the end is
        // unchanged.
        await Call(intruder, $"DELETE mods/content/vantor/{Draft}/content/a.zip");
        await intruder.Mods.Unsubscribe(42);
        await intruder.Mods.SetActivationOrder([new Mods.ModActivation { ModId = 42, ActivationOrder = 9 }]);

        Assert.Empty((await intruder.Mods.List()).Mods);
        Assert.Empty((await intruder.Mods.GetDetails(42)).Mod!.Loadouts!);
        // The author rated the mod 5 above, so 0 shows that the rating is looked up per player and
        // that 0 stands for none given.
        Assert.Equal(0, Succeeded(await intruder.Mods.GetUserRating(42)).Rating);
        Assert.Equal(before, DumpDatabase());
    }

    [Fact]
    public async Task Each_game_has_its_own_mods_and_subscriptions()
    {
        await Publish();
        Succeeded(await (await NewAuthor("ann")).Mods.Subscribe(42));
        // Uses the same platform with another game namespace, so whatever shows up here from the
        // mod published above would have crossed from one game to the other.
        var other = Launch(gameNamespace: "other");
        Succeeded(await other.Account.Login(Email()));

        Assert.Null(Succeeded(await other.Mods.Search()).Mods);
        AssertFails(Error.NotFound.NoMod, await other.Mods.Subscribe(42));
        await AssertRejected(other, "DELETE mods/installed?modId=42");
        await AssertRejected(other, "GET mods/installed?game=vantor");
        await AssertRejected(other, $"PUT mods/content/vantor/{Draft}/content/a.zip", "x");
        // This mod gets id 43 although it is the first of its game: ids are counted across games,
        // which is why 42 can be tried here without meaning a different mod.
        Succeeded(await other.Mods.Publish("A", null, null, null, NewFile("a.bin", "other"), tags: ["Free"]));
        Succeeded(await other.Mods.Subscribe(43));

        var mod = (await other.Mods.List()).Mods.Single();
        Assert.Equal((mod.Name, "other"), (mod.LocalData!.ContentFilename, Content(mod)));
        // Loadout entries read as id_version, on or off, then activation order. Subscribing to 43
        // in the other game has added nothing here.
        Assert.Equal(["42_1 on 0"], await Loadout(await Login()));
    }

    [Fact]
    public async Task An_account_merge_keeps_mods_subscriptions_and_ratings()
    {
        await NewPlayer(device: "dev-2");
        // The guest publishes, subscribes and rates under a shadow account, on a different device
        // from the existing player's dev-2.
        var guest = Launch();
        Succeeded(await guest.Account.Create(new Credential.Shadow()));
        Succeeded(await guest.Profile.CreateSocialDisplayName("Guest"));
        Succeeded(await guest.Mods.Publish("A", null, null, null, NewFile("a.zip", "a")));
        Succeeded(await guest.Mods.Subscribe(42));
        Succeeded(await guest.Mods.Rate(42, 3));

        // Logging in with AutoMerge on the guest's device is what triggers the merge. The checks
        // then run on dev-2, so they see what the platform holds and not files left on the guest's
        // device.
        await Login(config: new Config { Shadow = { Enabled = true, AutoMerge = true } });

        var player = await Login("dev-2");
        Succeeded(await player.Mods.Sync());
        Assert.Equal("a", Content((await player.Mods.List()).Mods.Single()));
        Assert.Equal(3, (await player.Mods.GetUserRating(42)).Rating);
        // An update by anyone but the owner fails with ForbiddenAccess, so success proves that
        // ownership moved along with the mod.
        Succeeded(await player.Mods.PublishUpdate(42, null, null, null));
    }

    [Fact]
    public async Task Mod_files_count_towards_the_quota_until_they_are_removed_or_abandoned()
    {
        await Publish();
        var author = await Author();
        var content = NewFile("a.zip", new string('x', 1000));
        // Sets the stored size directly instead of uploading that much. 256 << 20 is 268,435,456
        // bytes, so the row holds 268,434,456, and the 1000 bytes of the new content bring the two
        // to exactly the limit, with no room for any other file.
        Query($"UPDATE publisher_mod_files SET size = {(256 << 20) - 1000} WHERE kind = 'content'");

        AssertFails(Error.InternalError.InternalError, await author.Mods.Publish("B", null, null, null, content));
        Assert.Contains("A player stores at most 256 MB", LogText);

        Succeeded(await author.Mods.Unpublish(42));
        Assert.Equal(HttpStatusCode.OK, await Call(author, $"PUT mods/content/vantor/{Draft}/content/a.zip", "x"));
        // After the mod is unpublished only the draft upload is left, and it now fills the whole
        // quota by itself. The refusal that follows shows that files count before they belong to a
        // published mod.
        Query($"UPDATE publisher_mod_files SET size = {256 << 20}");
        AssertFails(Error.InternalError.InternalError, await author.Mods.Publish("B", null, null, null, content));

        // Two days without a publication make the draft count as abandoned, so the same publish
        // call succeeds.
        PassTime(TimeSpan.FromDays(2));
        Succeeded(await author.Mods.Publish("B", null, null, null, content));
        // Files directly in the server folder are ignored. The single file in a subfolder is the
        // content of B, so the contents of the unpublished mod and of the draft are gone from the
        // disk too, not just from the quota.
        Assert.Single(Directory.GetFiles(PathOf("server"), "*", SearchOption.AllDirectories), file => Path.GetDirectoryName(file) != PathOf("server"));
    }

    [Fact]
    public async Task Invalid_requests_are_rejected_and_change_nothing()
    {
        await Publish();
        var name = Query("SELECT name FROM publisher_mods").Single();
        var author = await Author();
        Succeeded(await author.Mods.Subscribe(42));
        Assert.Equal(HttpStatusCode.OK, await Call(author, $"PUT mods/content/vantor/{Draft}/content/a.zip", "x"));
        // Has an account but no social name, and is created before the dump because it adds rows.
        var nameless = await NewPlayer();
        var before = DumpDatabase();
        var noise = new byte[300];
        // The fixed seed keeps the bytes the same from run to run, so a failure can be repeated.
        new Random(1).NextBytes(noise);
        // Each body is wrong for each route it is paired with. [42,99] mixes a known id with an
        // unknown one, so a bulk call must refuse the whole list and not apply half of it. The
        // noise is turned into text as Latin-1, which maps each byte to one character, and Call
        // encodes it back the same way, so the bytes arrive unaltered.
        string[] bodies =
        [
            "", "null", "7", "{", "{}", "[null]", "[42,99]", "[42.5]", "[1e99]", $"[{new string('9', 40)}]", """["42"]""", new string('[', 5000),
            Encoding.Latin1.GetString(noise), """{"modId":[],"gameNames":[7],"rating":"5","activationSetId":-1,"modName":{}}""",
        ];
        string[] routesWithBody =
        [
            "mods", "mods/dependenciesDetails", "mods/dependencies", "mods/rating?modId=42", "mods/report", "mods/enableBulk", "mods/disableBulk",
            "mods/setOrder", "mods/resetOrder", "mods/publish", "mods/publishUpdate", "mods/delete",
        ];
        // The order matters: the check without a player further down skips the first two routes by
        // position.
        string[] routesWithId =
        [
            "GET mods", "GET mods/versions", "GET mods/rating", "POST mods/installed", "DELETE mods/installed", "PUT mods/enable", "PUT mods/disable",
        ];
        // Each entry is a method, a route and an optional body, separated by spaces. The first two
        // lines cross the lists above, giving 12 × 14 and 7 × 7 requests; the rest are single
        // cases such as a missing version, path traversal, an unknown dependency or a bad entry
        // after a good one.
        string[] requests =
        [
            .. from route in routesWithBody from body in bodies select $"POST {route} {body}",
            .. from route in routesWithId from id in (string[])["", "-1", "042", "x", "42%00", "99999999999", "42'--"] select $"{route}?modId={id}",
            "POST mods/installed?modId=42&version=0", "POST mods/installed?modId=42&activationSetId=-1", "DELETE mods/installed?modId=42&activationSetId=",
            "GET mods/installed", "GET mods?modId=42&os=Windows", "GET patch/repo/mods/x", "GET patch/repo/mods/99",
            "GET repository/mods/42/2/complete/a.zip", "GET repository/mods/42/1/complete/..%2F..%2Fservices.db", "GET repository/mods/42/images/x/a.png",
            $"PUT mods/content/vantor/{Draft}/script/a x", $"PUT mods/content/vantor/{Draft}/content/..%2Fa x", "PUT mods/content/vantor/a%5Cb/content/a x",
            $"PUT mods/content/vantor/{Draft}/content/{new string('a', 300)} x", $"DELETE mods/content/vantor/{name}/content/content.zip",
            """POST mods {"gameNames":["vantor"],"pageSize":0}""", """POST mods {"gameNames":["vantor"],"sortBy":"id; --"}""",
            """POST mods/report {"modId":"42","reason":""}""",
            """POST mods/setOrder {"activationSetId":0,"mods":[{"id":42,"order":5},{"id":42,"order":-1}]}""",
            """POST mods/publishUpdate {"modId":"42","shortDescription":"x","screenshotsToRemove":["shot.png"],"thumbnail":"thumb.png"}""",
            """POST mods/publishUpdate {"modId":"42","tags":["Unknown"]}""",
            $$"""POST mods/publish {"modName":"{{Draft}}",{{Publication}},"dependencies":[{"type":"MOD","value":"99"}]}""",
            $$"""POST mods/publish {"modName":"{{Draft}}",{{Publication}},"dependencies":[{"type":"","value":"42"}]}""",
        ];

        // The limit of 3 keeps spaces inside a body intact, since only the first two separate
        // anything. Without a third part the body is null and is sent empty.
        foreach (var parts in requests.Select(request => request.Split(' ', 3))) await AssertRejected(author, $"{parts[0]} {parts[1]}", parts.ElementAtOrDefault(2));
        await AssertRejected(nameless, $"PUT mods/content/vantor/{Draft}/content/a.zip", "x");
        string[] privateRoutes =
        [
            "GET mods/installed?game=vantor", "GET patch/repo/mods/42", $"PUT mods/content/vantor/{name}/content/a", $"DELETE mods/content/vantor/{name}/thumbnail/thumb.png",
            .. routesWithId[2..].Select(route => $"{route}?modId=42"), "POST mods/delete", "POST mods/publishUpdate", "POST mods",
        ];
        // A null player makes Call leave out the Authorization header. One body serves all of
        // these routes, so it carries the members that the different ones read.
        foreach (var route in privateRoutes) await AssertRejected(null, route, """{"modId":"42","gameNames":["vantor"],"onlyModsByMe":true}""");

        Assert.Equal(before, DumpDatabase());
    }

    /// <summary>
    /// A 5xx status fails as well: bad input has to be recognised, not end in a server error. The
    /// message names the request, as the callers loop over many.
    /// </summary>
    private async Task AssertRejected(Context? player, string route, string? body = null) =>
        Assert.True((int)await Call(player, route, body) is >= 400 and < 500, $"{route} {body}");

    /// <summary>Sends a request that the SDK would not, and checks that a rejection has a category that the SDK knows.</summary>
    private async Task<HttpStatusCode> Call(Context? player, string route, string? body = null)
    {
        // The route is split at spaces into method and path, so a path must have its own spaces
        // percent-encoded.
        var parts = route.Split(' ');
        using var client = new HttpClient();
        using var request = new HttpRequestMessage(new HttpMethod(parts[0]), Address + parts[1]) { Content = new ByteArrayContent(Encoding.Latin1.GetBytes(body ?? "")) };
        // The header value is JSON, which the typed header API would refuse, hence no validation.
        // The space between the last two braces is needed because two adjacent ones would be read
        // as the end of an interpolation in this kind of string.
        if (player?.InternalContext.Cache.Session.SessionToken is { } token)
            request.Headers.TryAddWithoutValidation("Authorization", $$"""{"session":{"token":"{{token}}"} }""");

        using var response = await client.SendAsync(request);
        if (response.IsSuccessStatusCode) return response.StatusCode;

        // A rejection whose body is not JSON, or that lacks the error object or its names, throws
        // here and fails the test.
        var error = JObject.Parse(await response.Content.ReadAsStringAsync())["error"]!;
        // Removing the hyphens turns a name such as not-found into the spelling of the SDK's error
        // classes. A result of exactly BaseCategory means that the SDK did not recognise the pair.
        Assert.IsNotType<Error.BaseCategory>(new Error(Name("category"), Name("subCategory"), "", "").SubCategory);
        return response.StatusCode;

        string Name(string member) => error.Value<string>(member)!.Replace("-", "");
    }
}

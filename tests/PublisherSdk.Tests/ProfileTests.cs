/*
 * Checks how the SDK joins a player's two display names, one per game and one social, into a
 * single result. Profile.Get asks for the game profile first and the social one second, and the
 * tests rely on that order: scripted replies are used up in sequence, so the first answers the
 * game lookup.
 */
namespace ZRQ.Tests;

public sealed class ProfileTests : PlatformTest
{
    [Fact]
    public async Task The_social_name_follows_the_player_into_other_games_and_the_game_name_does_not()
    {
        var profile = (await NewPlayer()).Profile;
        // A new account has no profile yet, and Get reports that as a success with a null name and
        // no flags.
        Assert.Equal(new(null, false, false), Succeeded(await profile.Get()).Game);
        ForgetRequests();

        Succeeded(await profile.CreateGameDisplayName("Mayor Åsa"));
        Succeeded(await profile.CreateSocialDisplayName("Ann"));
        // The restart drops the platform's memory, so the names read next must come from its
        // database.
        RestartPlatform();
        var here = Succeeded(await profile.Get());

        Assert.Equal(["POST profiles", "POST profiles", "GET profiles?namespace=vantor", "GET profiles?namespace=social"], Requests);
        Assert.Equal("""{"username":"Ann","namespace":"social"}""", Peer.Requests.ElementAt(1).Text);
        Assert.Equal(("Mayor Åsa", "Ann"), (here.Game!.DisplayName, here.Social!.DisplayName));

        var otherGame = Launch(gameNamespace: "other");
        await otherGame.Account.Login(Email());
        var there = Succeeded(await otherGame.Profile.Get());
        Assert.Equal((null, "Ann"), (there.Game!.DisplayName, there.Social!.DisplayName));
        Assert.Null(Succeeded(await (await NewPlayer("bob", "dev-2")).Profile.Get()).Social!.DisplayName);
    }

    [Fact]
    public async Task The_platform_rejects_a_blank_name_and_a_second_one()
    {
        var profile = (await NewPlayer()).Profile;

        // A null name counts as missing and a blank one as malformed, so callers see two different
        // errors.
        AssertFails(Error.InvalidInput.MissingParameter, await profile.CreateGameDisplayName(null));
        AssertFails(Error.InvalidInput.InvalidFormat, await profile.CreateGameDisplayName("  "));
        Succeeded(await profile.CreateGameDisplayName("Ann"));
        AssertFails(Error.DuplicateEntry.DocumentExists, await profile.CreateGameDisplayName("Bob"));

        Assert.Equal("Ann", (await profile.Get()).Game!.DisplayName);
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("1", true)]
    [InlineData("True", false)]
    [InlineData("yes", false)]
    public async Task Only_two_spellings_set_a_flag(string flag, bool expected)
    {
        var profile = (await NewPlayer()).Profile;
        // The first reply fills the game profile and the second the social one. Each sets a
        // different flag, so swapped fields or swapped lookups would show.
        Script("GET profiles", 200, $$"""{"result":"OK","username":"Ann","isBanned":"{{flag}}"}""");
        Script("GET profiles", 200, $$"""{"result":"OK","username":"Ann","developer":"{{flag}}"}""");

        var result = Succeeded(await profile.Get());

        Assert.Equal(new("Ann", expected, false), result.Game);
        Assert.Equal(new("Ann", false, expected), result.Social);
    }

    [Fact]
    public async Task A_failure_of_either_lookup_fails_the_whole_result()
    {
        var profile = (await NewPlayer()).Profile;
        // A missing profile is not a failure, so Get goes on to the second lookup, and that outage
        // decides the error.
        Script("GET profiles", 404, Failure("not-found", "no-profile"));
        ScriptOutage("GET profiles");
        AssertFails(Error.InternalError.DBError, await profile.Get());
        ForgetRequests();
        // Eight days on the platform's clock outlast the session. The first lookup then fails, and
        // the single request shows that the second is not tried.
        PassTime(TimeSpan.FromDays(8));

        var result = await profile.Get();

        AssertFails(Error.NotAuthorized.ExpiredSessionToken, result);
        Assert.Null(result.Game);
        Assert.Single(Requests);
    }
}

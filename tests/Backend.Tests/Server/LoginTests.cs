/*
 * Covers accounts, sessions and the start of the server on a database that may be missing, damaged
 * or of another version. The login tests act through a TestPlayer, or through a bare HttpClient
 * where the raw status or headers matter. The database tests follow a fixed order: dispose the
 * host, change the files in the server's folder, open the server again, and then use an account to
 * show that the result works. Changing the file under a running host would test something else.
 */
using System.Net;
using Korvex.Testing.Game;
using Nimbral.ClientAPI;
using Nimbral.Common;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;
using Vantor.Common.User;

namespace Nimbral.Tests.Server;

public sealed class LoginTests
{
    [Fact]
    public async Task A_guest_logs_in_and_loads_the_balancing()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var balancing = await player.Balancing.GetBalancing();

        Assert.Equal("standard", balancing.Version?.Name);
        Assert.True(balancing.Resources!.Count > 100);
        // The list is exact and in order, so an additional request during login fails the test
        // too.
        Assert.Equal(
            ["POST /backend/user", "POST /backend/authentication", "GET /backend/balancing"],
            server.Exchanges.Select(exchange => $"{exchange.Method} {exchange.Path}"));
    }

    [Fact]
    public async Task A_session_expires_only_once_the_server_has_been_restarted()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // After 45 days the session must still be accepted, because the server has been running
        // all the time.
        server.Clock.Now += TimeSpan.FromDays(45);

        await player.Inventory.ReadInventory();

        // Taken from the last request, which the server has just accepted, so the token was good
        // until the restart.
        var token = server.Exchanges.Last().Headers[NimbralConstants.HeaderConstants.Sessiontoken];
        await server.Restart();
        // A bare client sends exactly the old token, so the status is the server's answer to that
        // token. The relative path works because the backend address ends with a slash.
        using var client = new HttpClient { BaseAddress = new Uri(server.Host.Settings.BackendAddress) };
        client.DefaultRequestHeaders.Add(NimbralConstants.HeaderConstants.Sessiontoken, token);
        Assert.Equal(HttpStatusCode.Unauthorized, (await client.GetAsync("balancing", TestContext.Current.CancellationToken)).StatusCode);
    }

    [Fact]
    public async Task A_session_opened_while_the_clock_was_behind_outlasts_the_correction()
    {
        await using var server = await TestServer.Start();
        // Must come before the player is created, so that the session is opened at the earlier
        // time.
        server.Clock.Now -= TimeSpan.FromDays(60);
        using var player = await server.NewPlayer();
        await player.Inventory.ReadInventory();

        // The session now looks 60 days old although hardly any real time has passed. It must not
        // be dropped for that.
        server.Clock.Now += TimeSpan.FromDays(60);

        await player.Inventory.ReadInventory();
    }

    [Fact]
    public async Task Only_the_right_secret_opens_an_account()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var error = await Assert.ThrowsAsync<Error>(() => player.LogIn("another secret"));

        Assert.Equal((401, 3), (error.StatusCode, error.ExceptionDTO!.Code));
        // The session token must not be readable in any file of the server's folder, so the loop
        // covers the files next to the database as well.
        foreach (var file in Directory.GetFiles(server.Folder))
            Assert.DoesNotContain(player.Options.Headers["SessionToken"], TestServer.ReadFile(file));
    }

    [Fact]
    public async Task House_players_never_log_in()
    {
        await using var server = await TestServer.Start(developerMode: true);
        using var player = await server.NewPlayer();
        // The first entry of the all-star leaderboard belongs to a house player here, which gives
        // the test a real id to try.
        var house = (await player.Leaderboards.UserAllstar(0)).Entries![0].EntityId;

        // Developer mode lets guests in without a secret, so the refusal of the second login can
        // only come from the account being a house player's. The cast gives the method groups a
        // delegate type to convert to.
        foreach (var login in (Func<LoginRequest, Task<SessionInfoDto>>[])[player.Users.Authenticate, player.Users.AuthenticateWithoutValidation])
        {
            var error = await Assert.ThrowsAsync<Error>(() => login(new LoginRequest { UserId = house, Validation = "12345678" }));
            Assert.Equal(401, error.StatusCode);
        }
    }

    [Fact]
    public async Task After_a_lost_database_the_account_is_recreated_under_the_old_id()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // The host has to release the database before its files can be deleted.
        await server.Host.DisposeAsync();
        // The pattern also catches the files SQLite keeps beside the database; one left behind
        // would belong to a database that no longer exists.
        foreach (var file in Directory.GetFiles(server.Folder, "services.db*"))
            File.Delete(file);
        await server.Open();

        // The client still holds its id and secret and uses them to get the account back.
        await player.Restart(server.Host.Settings.BackendAddress);

        var user = await player.Users.FindUser(UserId.Of(player.Id));
        // Level 1 shows that the account is new and only the id is old.
        Assert.Equal(1, Assert.IsType<PublicVantorUserMetadata>(user.UserMetadata).Level);
        // The recreated account is bound to the player's own secret again, so another one is
        // refused.
        await Assert.ThrowsAsync<Error>(() => player.LogIn("another secret"));
    }

    /// <summary>
    /// Either header is enough for a refusal. Browsers send the origin "null" for pages without an
    /// origin of their own, so it must not be taken for a missing header. Developer mode does not
    /// relax the rule.
    /// </summary>
    [Theory]
    [InlineData("Origin", "https://example.org")]
    [InlineData("Origin", "null")]
    [InlineData("Host", "example.org")]
    public async Task A_web_page_is_not_served(string header, string value)
    {
        await using var server = await TestServer.Start(developerMode: true);
        using var client = new HttpClient();
        client.DefaultRequestHeaders.Add(header, value);

        var response = await client.PostAsync(server.Host.Settings.BackendAddress + "user", null, TestContext.Current.CancellationToken);

        Assert.Equal(403, (int)response.StatusCode);
    }

    /// <summary>
    /// Overwrites one byte of the file header with 9. In the first case opening fails outright; in
    /// the second the file can still be read, and only writing would fail, so a check by reading
    /// alone would miss it.
    /// </summary>
    [Theory]
    [InlineData(0)] // not a database any more
    [InlineData(18)] // the header's write version: the file opens read-only
    public async Task An_unusable_database_is_set_aside(int damagedByte)
    {
        await using var server = await TestServer.Start();
        server.ExpectsErrors = true;
        await server.Host.DisposeAsync();
        using (var file = File.OpenWrite(Path.Combine(server.Folder, "services.db")))
        {
            file.Position = damagedByte;
            file.WriteByte(9);
        }

        await server.Open();

        using var player = await server.NewPlayer();
        Assert.True(server.Host.WasDatabaseReplaced);
        // There must be exactly one set-aside file, and on Linux no descriptor of this process may
        // still point to it. The host runs inside the test process, so a connection it forgot to
        // close would appear there.
        var aside = Assert.Single(Directory.GetFiles(server.Folder, "services.db.unreadable*"));

        // Windows cannot rename a file that is still open.
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain(aside, Directory.GetFiles("/proc/self/fd").Select(static number => new FileInfo(number).LinkTarget));
    }

    /// <summary>
    /// The files remain valid SQLite databases, but tables, columns or the version number do not
    /// fit together: a missing table, a renamed or dropped column, a negative version. Comparing
    /// the version alone would accept some of them.
    /// </summary>
    [Theory]
    [InlineData("PRAGMA user_version = 1; DROP TABLE messages")]
    [InlineData("DROP TABLE recurrent_rewards")]
    [InlineData("ALTER TABLE players RENAME COLUMN name TO nbme")]
    [InlineData("PRAGMA user_version = -3")]
    [InlineData("ALTER TABLE players DROP COLUMN created")]
    public async Task A_database_without_the_tables_of_its_version_is_set_aside(string change)
    {
        await using var server = await TestServer.Start();
        server.ExpectsErrors = true;
        await server.Host.DisposeAsync();
        // Works on the file directly, as the host is closed at this point.
        server.Query(change);

        await server.Open();

        using var player = await server.NewPlayer();
        Assert.Single(Directory.GetFiles(server.Folder, "services.db.unreadable*"));
    }

    [Fact]
    public async Task A_database_of_a_newer_version_is_left_untouched()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        await server.Host.DisposeAsync();
        // Kept so that the real version can be put back after the refused start.
        var version = server.Query("PRAGMA user_version");
        server.Query("PRAGMA user_version = 99");

        // Opening fails instead of setting the file aside, because a newer version may hold data
        // that is still wanted.
        await Assert.ThrowsAsync<InvalidDataException>(server.Open);

        // With its old version the same file opens again and still knows the player, which shows
        // that the failed start changed nothing.
        server.Query($"PRAGMA user_version = {version}");
        await server.Open();
        await player.Restart(server.Host.Settings.BackendAddress);
        Assert.Equal("Test Player", (await player.Users.FindUser(UserId.Of(player.Id))).UserName);
    }

    /// <summary>
    /// Each row breaks a single rule and keeps the other value acceptable, so the refusal can be
    /// traced to one cause.
    /// </summary>
    [Theory]
    [InlineData("abc", "12345678")]
    [InlineData("<b>Bold</b>", "12345678")]
    [InlineData("Proper Name", "short")]
    public async Task A_guest_needs_a_plain_name_and_a_long_secret(string name, string secret)
    {
        await using var server = await TestServer.Start();
        // Built directly because NewPlayer would already create an account.
        using var player = new TestPlayer(server.Host.Settings.BackendAddress);

        var error = await Assert.ThrowsAsync<Error>(
            () => player.Users.CreateUser(new CreateUserRequest { Name = name, Validation = secret }));

        Assert.Equal((400, 1), (error.StatusCode, error.ExceptionDTO!.Code));
    }

    [Fact]
    public async Task Players_can_only_rename_themselves()
    {
        await using var server = await TestServer.Start();
        using var ann = await server.NewPlayer("First Name");
        using var bob = await server.NewPlayer("Other Name");

        var renamed = await ann.Users.ChangeName(UserId.Of(ann.Id), "Second Name");
        // Ann is logged in but names Bob's id, so the refusal depends on whose account it is.
        var error = await Assert.ThrowsAsync<Error>(() => ann.Users.ChangeName(UserId.Of(bob.Id), "Stolen Name"));

        Assert.Equal("Second Name", renamed.UserName);
        Assert.Equal(401, error.StatusCode);
        Assert.Equal("Other Name", (await ann.Users.FindUser(UserId.Of(bob.Id))).UserName);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Login_without_a_secret_needs_developer_mode(bool developerMode)
    {
        await using var server = await TestServer.Start(developerMode);
        using var ann = await server.NewPlayer();
        using var developer = new TestPlayer(server.Host.Settings.BackendAddress);

        // Started once and awaited in one of the branches below, which expect either a session or
        // a 401.
        var entering = developer.Users.AuthenticateWithoutValidation(new LoginRequest { UserId = ann.Id });

        if (developerMode)
            Assert.Equal(ann.Id, (await entering).UserId);
        else
            Assert.Equal(401, (await Assert.ThrowsAsync<Error>(() => entering)).StatusCode);
    }
}

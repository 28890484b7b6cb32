/*
 * Checks the ways into and out of a session: resuming at start-up, logging in with each kind of
 * credential, and logging out. Startup tries the stored session token, then the refresh token, and
 * only then the console or shadow login that the config allows. Tests prepare a device by logging
 * in, moving the clock or scripting a platform answer, and then launch a new context on the same
 * device folder. They judge the outcome by the result, the session file and the credentials the
 * platform saw.
 */
namespace ZRQ.Tests;

public sealed class LoginTests : PlatformTest
{
    private const string LogIn = "PUT accounts/sessions/vantor";

    private string SessionFile => PathOf("dev-1/Tivane/vantor/sessionData");

    /// <summary>The kinds of credential that were used to log in, in order.</summary>
    private List<string> Logins =>
        [.. Peer.Requests.Where(request => request.Line == "PUT /publisher/accounts/sessions/vantor").Select(request => request.Headers["Authorization"].Split('"')[1])];

    /// <summary>
    /// On the same day the session token is still accepted. After ten days it is rejected and the
    /// refresh token takes over, so two logins are seen and the trust level drops to Refresh.
    /// </summary>
    [Theory]
    [InlineData(0, TrustLevel.Level.Full, "session")]
    [InlineData(10, TrustLevel.Level.Refresh, "session renewal")]
    public async Task A_restart_resumes_the_stored_session(int days, TrustLevel.Level trust, string logins)
    {
        // Kept from the first context to compare the user and the tokens after the restart.
        var before = (await NewPlayer()).InternalContext.Cache;
        PassTime(TimeSpan.FromDays(days));
        RestartPlatform();
        var context = Launch();

        var startup = Succeeded(await context.Account.Startup());

        Assert.Equal(logins.Split(' '), Logins);
        Assert.Equal((true, trust, before.Player.UserId), (startup.IsLoggedIn, startup.TrustLevel, startup.UserId));
        Assert.Equal("GET accounts/connections/u", Requests[^1]);
        // A fresh launch reads the session from disk, and a renewal must have left the stored
        // refresh token as it was.
        Assert.Equal(before.Session.RefreshToken, Launch().InternalContext.Cache.Session.RefreshToken);
        Succeeded(await context.Account.GetDetails());
    }

    [Fact]
    public async Task When_both_tokens_are_rejected_the_session_and_the_console_consent_are_deleted()
    {
        (await NewPlayer()).ThirdParty.SetAutoLoginPromptState(ThirdParty.AutoLoginPromptState.AutoLoginAccepted);
        // Long enough for both tokens to expire.
        PassTime(TimeSpan.FromDays(100));

        // The config would allow a console login, and with the accepted consent it would fail for
        // lack of a token. Startup succeeds because the consent is deleted along with the session.
        var startup = Succeeded(await Launch(new Config { ThirdParty = { AutoLogin = true, Psn = { Enabled = true } } }).Account.Startup());

        Assert.Equal(["session", "renewal"], Logins);
        Assert.False(startup.IsLoggedIn);
        Assert.False(File.Exists(SessionFile));
        Assert.Equal(ThirdParty.AutoLoginPromptState.PromptNotShown, Launch().InternalContext.Cache.Player.ThirdPartyAutoLoginPromptState);
    }

    [Theory]
    [InlineData(LogIn)]
    [InlineData("GET legal/documents/list")]
    public async Task An_outage_at_start_up_keeps_the_session_for_the_next_start(string request)
    {
        await NewPlayer();
        // The outage hits either the login itself or the legal list that is loaded after it. In
        // both cases start-up must not report a login.
        ScriptOutage(request);
        var context = Launch();

        var startup = await context.Account.Startup();

        AssertFails(Error.InternalError.DBError, startup);
        Assert.Null(startup.LegalDocuments);
        Assert.False(startup.IsLoggedIn || context.InternalContext.LoggedIn);
        // An outage says nothing about the token, so the refresh token is not tried.
        Assert.Equal(["session"], Logins);
        // The outage is over for this start, and the stored session works again.
        Assert.True((await Launch().Account.Startup()).IsLoggedIn);
    }

    [Fact]
    public async Task A_shadow_account_is_created_only_when_asked_and_its_session_is_never_stored()
    {
        Assert.False(Succeeded(await Launch(new Config { Shadow = { Enabled = true } }).Account.Startup()).IsLoggedIn);

        var created = await Launch(new Config { Shadow = { Enabled = true, AutoCreate = true, AutoMerge = true } }).Account.Startup();
        // AutoCreate is off here, so a login can only come from the account created one line
        // before.
        var again = await Launch(new Config { Shadow = { Enabled = true } }).Account.Startup();

        Assert.Equal((true, TrustLevel.Level.Shadow), (created.IsLoggedIn, created.TrustLevel));
        Assert.Equal(created.UserId, again.UserId);
        Assert.DoesNotContain("Account.Exists", LogText);
        Assert.False(File.Exists(SessionFile));
    }

    /// <summary>
    /// A console login is tried only if consent was accepted and AutoLogin is on. With both in
    /// place the missing token makes Startup fail; otherwise the step is skipped and Startup
    /// succeeds without a login.
    /// </summary>
    [Theory]
    [InlineData(ThirdParty.AutoLoginPromptState.AutoLoginAccepted, true, false)]
    [InlineData(ThirdParty.AutoLoginPromptState.AutoLoginAccepted, false, true)]
    [InlineData(ThirdParty.AutoLoginPromptState.AutoLoginRejected, true, true)]
    public async Task A_console_login_needs_consent_and_fails_without_a_token(ThirdParty.AutoLoginPromptState state, bool autoLogin, bool succeeds)
    {
        // A separate launch stores the choice on the device, where the context under test finds
        // it.
        Launch().ThirdParty.SetAutoLoginPromptState(state);
        var config = new Config { ThirdParty = { AutoLogin = autoLogin, Xbox = { Enabled = true }, Psn = { Enabled = true } } };

        var startup = await Launch(config).Account.Startup();

        Assert.Equal((succeeds, state), (startup.Success, startup.AutoLoginPromptState));
        if (!succeeds) Assert.Contains("PSN", startup.Error!.Details);
        Assert.Empty(Logins);
    }

    [Fact]
    public async Task A_rejected_login_leaves_the_current_session()
    {
        var context = await NewPlayer();

        AssertFails(Error.NotAuthorized.InvalidAuthentication, await context.Account.Login(new Credential.EmailAndPassword("ann@example.com", "wrong")));
        // An unknown address gives the same error as a wrong password, so the answer does not
        // reveal which accounts exist.
        AssertFails(Error.NotAuthorized.InvalidAuthentication, await context.Account.Login(Email("nobody")));

        // This request needs a valid session, so it proves that the first login is still in use.
        Assert.Equal("ann@example.com", (await context.Account.GetDetails()).Email);
    }

    /// <summary>
    /// The platform says OK each time, but the session, its token or its user id is missing. Any
    /// such gap makes the login a failure, and nothing is stored.
    /// </summary>
    [Theory]
    [InlineData("""{"result":"OK"}""")]
    [InlineData("""{"result":"OK","session":{"userid":"u"}}""")]
    [InlineData("""{"result":"OK","session":{"token":"t"}}""")]
    public async Task A_login_response_without_a_session_is_a_failure(string body)
    {
        Script(LogIn, 200, body);
        var context = Launch();

        AssertFails(Error.InvalidNetworkResponse.UnexpectedResponseError, await context.Account.Login(Email()));

        Assert.False(context.InternalContext.LoggedIn || File.Exists(SessionFile));
    }

    /// <summary>
    /// An unknown trust level name gives Undefined and keeps the session off the disk, although the
    /// login succeeds. A timestamp that cannot be parsed is harmless: the trust level stays at its
    /// zero value and the session is stored.
    /// </summary>
    [Theory]
    [InlineData(""" "trustLevel":{"name":"Other"} """, TrustLevel.Level.Undefined, false)]
    [InlineData(""" "timestamp":"soon" """, (TrustLevel.Level)0, true)]
    public async Task A_session_is_stored_unless_its_trust_level_is_unknown(string member, TrustLevel.Level trust, bool isStored)
    {
        // The spaces before the last two braces matter: directly after the interpolation they
        // would be read as part of its delimiter.
        Script(LogIn, 200, $$"""{"result":"OK","session":{"userid":"u","token":"t",{{member}} } }""");

        var login = Succeeded(await Launch().Account.Login(Email()));

        Assert.Equal((trust, isStored), (login.TrustLevel, File.Exists(SessionFile)));
    }

    [Fact]
    public async Task A_logout_invalidates_both_tokens()
    {
        var context = await NewPlayer();
        var session = context.InternalContext.Cache.Session;
        // Copied before the logout, which clears the session in the cache.
        var (token, refreshToken) = (session.SessionToken, session.RefreshToken);

        Succeeded(await context.Account.Logout());

        Assert.False(File.Exists(SessionFile));
        // Each token is tried on its own, since a logout that ended only the session would leave
        // the refresh token usable.
        AssertFails(Error.NotAuthorized.ExpiredSessionToken, await context.Account.Login(new Credential.SessionToken(token)));
        AssertFails(Error.NotAuthorized.ExpiredRefreshToken, await context.Account.Login(new Credential.RefreshToken(refreshToken)));
    }

    [Fact]
    public async Task A_logout_that_fails_still_removes_the_session_from_the_device()
    {
        var context = await NewPlayer();
        ScriptOutage("DELETE accounts");
        // The caller gets the logout's own error, not the database error behind it, and the device
        // forgets the session regardless.
        AssertFails(Error.InternalError.RemoteLogoutFailed, await context.Account.Logout());
        Assert.False(context.InternalContext.LoggedIn || File.Exists(SessionFile));

        await context.Account.Login(Email());
        // The new context has not called Startup, so it is not logged in and the logout fails, but
        // the file left by the previous context is removed even so.
        AssertFails(Error.InvalidState.NotLoggedIn, await Launch().Account.Logout());
        Assert.False(File.Exists(SessionFile));
    }

    [Fact]
    public async Task A_token_does_not_open_a_session_in_another_game()
    {
        var token = (await NewPlayer()).InternalContext.Cache.Session.SessionToken;

        // The token is valid, but it was issued for the namespace "vantor".
        AssertFails(Error.NotAuthorized.ForbiddenAccess, await Launch(gameNamespace: "other").Account.Login(new Credential.SessionToken(token)));
    }

    [Fact]
    public async Task No_secret_reaches_a_log_or_the_database()
    {
        var context = Launch();
        Succeeded(await context.Account.Create(new Credential.Shadow("secret-device", "linux")));
        Succeeded(await context.Account.Create(Email(), ISO.Language.en, ISO.Country.SE, new DateTime(1990, 5, 17)));
        // Takes the last quoted value of the header: splitting a="x", b="y" at the quotes leaves y
        // as the second item from the end.
        var loginHash = Peer.Requests.Last(request => request.Line.StartsWith("PUT", StringComparison.Ordinal)).Headers["Authorization"].Split('"')[^2];
        var session = context.InternalContext.Cache.Session;

        // The server may still hold its log open for writing, so the file has to be opened with
        // shared access.
        using var serverLog = new StreamReader(File.Open(PathOf("server/requests.log"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        var written = LogText + serverLog.ReadToEnd() + DumpDatabase();

        // Case is ignored because a hash could be written in upper or lower case hex.
        Assert.All(
            ["secret-device", Password, loginHash, session.SessionToken!, session.RefreshToken!],
            secret => Assert.DoesNotContain(secret, written, StringComparison.OrdinalIgnoreCase));
    }
}

/*
 * Tests the account calls of the publisher SDK against a simulated peer: creation, details,
 * existence checks, upgrades, merges and password resets. A test launches one or more contexts,
 * where the device name decides which cached session and shadow account they share. It then checks
 * the typed result, and often the requests that were sent, to show what the client decided by
 * itself. Scripted answers replace the peer's own reply where a test needs an outage or odd data.
 */
namespace ZRQ.Tests;

public sealed class AccountTests : PlatformTest
{
    /// <summary>
    /// Serves both as the key for scripted answers and as a prefix when counting, because the real
    /// request continues after it.
    /// </summary>
    private const string MergeStatus = "GET accounts/merge/status";

    private static readonly DateTime _birthday = new(1990, 5, 17);

    /// <summary>
    /// Builds a new configuration on each access, so contexts do not share one instance.
    /// </summary>
    private static Config AutoMerge => new() { Shadow = { Enabled = true, AutoMerge = true } };

    [Fact]
    public async Task A_new_account_is_logged_in_and_keeps_its_details()
    {
        var account = Launch().Account;

        var created = Succeeded(await account.Create(Email(), ISO.Language.@is, ISO.Country.SE, _birthday, source: "ad", city: "Lund"));
        // The exact text shows that the date is sent without a time and that details which were
        // not given are left out.
        Assert.Equal(
            """{"email":"ann@example.com","password":"correct horse","source":"ad","details":{"language":"is","country":"SE","dateOfBirth":"1990-05-17","city":"Lund"},"options":{"marketingPermission":false}}""",
            Peer.Requests.First().Text);
        // The update names two fields; the city, language and birthday from the creation must
        // survive it. The quote and the non-ASCII letter test escaping in both directions.
        Succeeded(await account.UpdateDetails(country: ISO.Country.NO, firstName: "Ann \"Å\""));
        var details = Succeeded(await account.GetDetails());

        Assert.Equal((TrustLevel.Level.Full, 2), (created.TrustLevel, created.LegalDocuments!.Count));
        Assert.Equal(("ann@example.com", "ad", "Lund", "Ann \"Å\""), (details.Email, details.Source, details.City, details.FirstName));
        Assert.Equal((ISO.Language.@is, ISO.Country.NO, _birthday), (details.Language, details.Country, details.DateOfBirth));
        Assert.NotNull(details.CreationDate);
        // The chain is null only if both fields are null.
        Assert.Null(details.Referer ?? details.Phone);
    }

    /// <summary>
    /// The first row differs from the existing address in case alone, so addresses are matched
    /// regardless of case.
    /// </summary>
    [Theory]
    [InlineData("ANN@example.com", Error.DuplicateEntry.AccountExists)]
    [InlineData("Ann <ann2@example.com>", Error.BadUserInput.InvalidEmail)]
    [InlineData("ann", Error.BadUserInput.InvalidEmail)]
    public async Task A_rejected_account_is_not_followed_by_a_login(string email, Enum error)
    {
        var account = (await NewPlayer()).Account;

        AssertFails(error, await account.Create(new(email, Password), ISO.Language.en, ISO.Country.SE, _birthday));

        // Invalid addresses are sent too, so the rejection comes from the peer. A login would show
        // up as a second request.
        Assert.Equal(["POST accounts"], Requests);
    }

    [Fact]
    public async Task Placeholders_and_invalid_values_in_the_details_read_as_absent()
    {
        var account = (await NewPlayer()).Account;
        // Each field tests one conversion: "1" reads as true, blank text and the lowercase "ul" as
        // null, and an unknown language as Undefined. The uppercase "UL" is kept as a real value.
        Script("GET accountdetails", 200, """
            {"result":"OK","account":{"email":"ul","isEmailVerified":"1","creationDate":"soon"},"accountDetails":{"city":"   ","state":"UL","language":"xx"}}
            """);

        var details = Succeeded(await account.GetDetails());

        Assert.Equal((null, true, null), (details.Email, details.IsEmailVerified, details.CreationDate));
        Assert.Equal((null, "UL", ISO.Language.Undefined), (details.City, details.State, details.Language));
        // The unreadable date alone is logged as an error; the unknown language is not.
        Assert.Contains("creation date in Account.GetDetails", Assert.Single(Log, line => line.Contains("L3_Error")));
    }

    [Fact]
    public async Task Calls_that_need_a_login_send_nothing_without_one()
    {
        var context = Launch();
        var psn = new Credential.ThirdParty.PSN("code");

        Result[] results =
        [
            await context.Account.GetDetails(), await context.Account.UpdateDetails(city: "Lund"), await context.Account.Merge(new Credential.Shadow()),
            await context.Account.Upgrade(Email(), _birthday), await context.ThirdParty.GetAccountLinks(), await context.ThirdParty.Link(psn),
            await context.ThirdParty.Unlink(psn), await context.ThirdParty.Unlink(ThirdParty.Provider.PSN),
        ];

        Assert.All(results, result => AssertFails(Error.InvalidState.NotLoggedIn, result));
        // The login check happens in the client, before anything is sent.
        Assert.Empty(Requests);
    }

    [Fact]
    public async Task The_existence_check_distinguishes_a_missing_account_from_an_outage()
    {
        await NewPlayer();
        // A second device has no shadow account of its own, which gives the negative case below.
        var context = Launch(device: "dev-2");

        Assert.True(Succeeded(await context.Account.Exists(Email())).AccountExists);
        Assert.False(Succeeded(await context.Account.Exists(new Credential.Shadow())).AccountExists);
        // The scripted 404 covers the first request alone; the client then asks again with a PUT,
        // which finds the account.
        Script("GET accounts", 404, Failure("not-found", "no-account"));
        Assert.True(Succeeded(await context.Account.Exists(Email())).AccountExists);
        // An outage must surface as an error, since reporting it as a missing account could
        // mislead the caller.
        ScriptOutage("GET accounts");
        AssertFails(Error.InternalError.DBError, await context.Account.Exists(Email()));

        // By call: GET; GET and PUT; GET and PUT; GET. The second request follows a missing
        // account, but not an outage.
        Assert.Equal(["GET", "GET", "PUT", "GET", "PUT", "GET"], Requests.Select(request => request.Split(' ')[0]));
        // Checking for an account must not log the player in.
        Assert.Null(context.InternalContext.Cache.Session.SessionToken);
    }

    [Fact]
    public async Task An_upgraded_shadow_account_can_log_in_by_email_elsewhere()
    {
        var account = Launch().Account;
        var shadow = Succeeded(await account.Create(new Credential.Shadow()));
        ForgetRequests();

        Succeeded(await account.Upgrade(Email(), _birthday));

        // The details go first and the credentials second, as two separate requests.
        Assert.Equal(["PUT accountdetails", "POST accounts/credentials"], Requests);
        Assert.Equal("""{"dateOfBirth":"1990-05-17"}""", Peer.Requests.First().Text);
        Assert.Equal(shadow.UserId, (await Launch(device: "dev-2").Account.Login(Email())).UserId);
        // This device's shadow account is the very account being logged in to, so automatic
        // merging must leave the user id unchanged.
        Assert.Equal(shadow.UserId, (await Launch(AutoMerge).Account.Login(Email())).UserId);
        // The new address is free; the call fails because the account already has credentials.
        AssertFails(Error.DuplicateEntry.AccountExists, await account.Upgrade(Email("other"), _birthday));
    }

    [Fact]
    public async Task A_login_merges_the_devices_shadow_account_and_its_viewed_documents()
    {
        await NewPlayer(device: "dev-2");
        var guest = Launch();
        await guest.Account.Create(new Credential.Shadow());
        await guest.Legal.MarkAsViewed(NoticeTitle, Legal.DocumentType.Notice);

        // Logs in on the guest's device, where automatic merging finds the shadow account.
        Succeeded(await Launch(AutoMerge).Account.Login(Email()));

        Assert.False((await guest.Account.Exists(new Credential.Shadow())).AccountExists);
        // The merge ends the guest's old session as well as the shadow account.
        AssertFails(Error.NotAuthorized.ExpiredSessionToken, await guest.Account.GetDetails());
        // A new account has two documents to view. The guest viewed the notice, so after the merge
        // just the privacy document is left, even on the other device.
        Assert.Equal(PrivacyTitle, Assert.Single((await Launch(device: "dev-2").Account.Startup()).LegalDocuments!).Title);
    }

    [Fact]
    public async Task A_conflicting_merge_fails_the_login_but_keeps_the_session_and_both_accounts()
    {
        await NewPlayer(device: "dev-2");
        var guest = Launch().Account;
        await guest.Create(new Credential.Shadow());
        // The upgrade gives the guest an email of its own, so two full accounts now compete and
        // cannot be merged automatically.
        await guest.Upgrade(Email("bob"), _birthday);
        var context = Launch(AutoMerge);

        var login = await context.Account.Login(Email());

        AssertFails(Error.DuplicateEntry.ComplexMerge, login);
        Assert.Contains("\"status\":\"failed\"", login.Error!.Raw);
        Assert.False(context.InternalContext.LoggedIn);
        // A new launch on the same device reads the stored session, which remains although the
        // failed login left its context logged out.
        Assert.NotNull(Launch().InternalContext.Cache.Session.SessionToken);
        Assert.True((await guest.Exists(Email("bob"))).AccountExists);
    }

    [Fact]
    public async Task A_running_merge_is_polled_until_it_ends()
    {
        const int pendingAnswers = 100;
        // The shadow account has to exist on this device before the merge below is requested.
        await Launch().Account.Create(new Credential.Shadow());
        var account = (await NewPlayer()).Account;
        // Without a pause between polls, the hundred pending answers take no waiting time.
        account.InternalAccount.MergeStatusInterval = TimeSpan.Zero;
        Script(MergeStatus, 200, """{"result":"OK","status":"pending"}""", pendingAnswers);

        var result = await account.Merge(new Credential.Shadow());

        Assert.True(result.Success);
        // After the scripted answers run out, the peer's own reply ends the merge, which makes 101
        // status requests.
        Assert.Equal(pendingAnswers + 1, Requests.Count(request => request.StartsWith(MergeStatus, StringComparison.Ordinal)));
    }

    /// <summary>
    /// A missing id is rejected as a malformed response. The second id looks like a path to the
    /// account details; it has to be treated as one unknown task, not lead to that other address.
    /// </summary>
    [Theory]
    [InlineData("null", Error.InvalidNetworkResponse.UnexpectedResponseError)]
    [InlineData("\"../../../accountdetails\"", Error.NotFound.NoMergeTask)]
    public async Task A_merge_with_a_missing_or_hostile_task_id_fails(string taskId, Enum error)
    {
        var account = (await NewPlayer()).Account;
        Script("POST accounts/merge", 200, $$"""{"result":"OK","task_id":{{taskId}} }""");

        AssertFails(error, await account.Merge(new Credential.Shadow()));
    }

    [Fact]
    public async Task A_password_reset_is_anonymous_and_does_not_reveal_accounts()
    {
        // The player is logged in, so a session token is available and its absence from the
        // request below is meaningful.
        var account = (await NewPlayer()).Account;

        // No account has this address, yet the call succeeds, so the answer does not tell whether
        // one exists.
        Succeeded(await account.ResetPassword("nobody@example.com", "short"));

        var request = Assert.Single(Peer.Requests);
        Assert.Equal("""{"email":"nobody@example.com","emailTemplate":"short"}""", request.Text);
        Assert.DoesNotContain("Authorization", request.Headers.Keys);
    }
}

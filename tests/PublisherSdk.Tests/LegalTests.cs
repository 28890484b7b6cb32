/*
 * Checks which legal documents are pending for a player and that telemetry stays off until none
 * are. Startup and ListUnviewed compare the platform's list with the titles already viewed, and
 * MarkAsViewed records a title: in a device file before login, on the platform for an account. The
 * tests drive this through a context and then read the pending lists, the telemetry switch, the
 * requests and the file.
 */
namespace ZRQ.Tests;

public sealed class LegalTests : PlatformTest
{
    [Fact]
    public async Task Telemetry_starts_when_the_last_pending_document_is_viewed()
    {
        var context = Launch();

        var startup = Succeeded(await context.Account.Startup());

        Assert.False(startup.IsLoggedIn);
        // The title "PP 1/a&b" must be fully escaped, since a bare slash or ampersand would change
        // the address. The terms of use are not fetched, as only privacy and notice documents are
        // pending.
        Assert.Equal(
            ["GET legal/documents/list", "GET legal/documents/privacy/PP%201%2Fa%26b?language=en", "GET legal/documents/notice/N%201?language=en"],
            Requests);
        Succeeded(await context.Legal.MarkAsViewed(startup.LegalDocuments![1]));
        // The title belongs to the privacy document but the type is wrong, so nothing stops being
        // pending and telemetry stays off. The title is still recorded, which is why the file
        // lists it twice.
        Succeeded(await context.Legal.MarkAsViewed(PrivacyTitle, Legal.DocumentType.Notice));
        Assert.False(context.Telemetry.IsEnabled);
        Succeeded(await context.Legal.MarkAsViewed(startup.LegalDocuments[0]));
        Assert.True(context.Telemetry.IsEnabled);
        // Viewing documents does not shrink the list that Startup returned.
        Assert.Equal(2, startup.LegalDocuments.Count);
        Assert.Equal("""{"Documents":["N 1","PP 1/a&b","PP 1/a&b"]}""", File.ReadAllText(PathOf("dev-1/Tivane/vantor/legal")));
    }

    /// <summary>
    /// Titles are compared with regard to case, so "n 1" leaves the notice pending. A file without
    /// the list or with broken JSON counts as nothing viewed and does not make Startup fail.
    /// </summary>
    [Theory]
    [InlineData("""{"Documents":["N 1","PP 1/a&b"]}""", 0)]
    [InlineData("""{"Documents":["n 1","PP 1/a&b"]}""", 1)]
    [InlineData("{}", 2)]
    [InlineData("not JSON", 2)]
    public async Task Titles_that_the_device_has_recorded_are_not_pending(string file, int pending)
    {
        Directory.CreateDirectory(PathOf("dev-1/Tivane/vantor"));
        File.WriteAllText(PathOf("dev-1/Tivane/vantor/legal"), file);
        var context = Launch();

        var startup = Succeeded(await context.Account.Startup());

        Assert.Equal(pending, startup.LegalDocuments!.Count);
        Assert.Equal(pending == 0, context.Telemetry.IsEnabled);
    }

    [Fact]
    public async Task A_document_viewed_by_an_account_is_not_pending_on_its_other_devices()
    {
        var ann = await NewPlayer();
        Succeeded(await ann.Legal.MarkAsViewed(PrivacyTitle, Legal.DocumentType.Privacy));
        Assert.Equal(["PUT legal/documents/viewed?title=PP%201%2Fa%26b"], Requests);

        var login = Succeeded(await Launch(device: "dev-2").Account.Login(Email()));
        var bob = await NewPlayer("bob", "dev-3");

        Assert.Equal(NoticeTitle, Assert.Single(login.LegalDocuments!).Title);
        // The record belongs to the account, so logging in does not copy it to the second device.
        // The other player's count of 2 shows that it is not shared between accounts either.
        Assert.False(File.Exists(PathOf("dev-2/Tivane/vantor/legal")));
        Assert.Equal(2, (await bob.Legal.ListUnviewed()).Documents.Count);
    }

    [Fact]
    public async Task A_document_that_the_platform_fails_to_record_stays_pending_for_this_run()
    {
        var context = await NewPlayer();
        await context.Legal.MarkAsViewed(PrivacyTitle, Legal.DocumentType.Privacy);
        // Set up only now, so that the privacy document is recorded and just the notice fails.
        ScriptOutage("PUT legal");

        AssertFails(Error.InternalError.DBError, await context.Legal.MarkAsViewed(NoticeTitle, Legal.DocumentType.Notice));

        // The failed document still holds telemetry back in this run, although a fresh listing no
        // longer names it.
        Assert.False(context.Telemetry.IsEnabled);
        Assert.Empty(Succeeded(await context.Legal.ListUnviewed()).Documents);
    }

    [Fact]
    public async Task A_full_disk_does_not_keep_a_document_pending()
    {
        // The disk refuses every write of this context, so the viewed titles exist in memory only.
        // That is enough for telemetry, and the failed save shows up in the log and not in the
        // result.
        var context = Launch(new Config { DiskIOHandler = FaultyDisk.Full() });

        foreach (var document in (await context.Account.Startup()).LegalDocuments!) Succeeded(await context.Legal.MarkAsViewed(document));

        Assert.True(context.Telemetry.IsEnabled);
        Assert.Contains("Saving Legal Viewed Documents from Cache to Disk failed", LogText);
    }

    /// <summary>
    /// Only a rejected session is tolerated, and only for the account's viewed titles: the list
    /// then goes on as if the account had viewed nothing, which leaves both documents pending.
    /// </summary>
    [Theory]
    [InlineData("GET legal/documents/list", "internal-error", false)]
    [InlineData("GET legal/documents/notice", "not-found", false)]
    [InlineData("GET legal/documents/viewed", "internal-error", false)]
    [InlineData("GET legal/documents/viewed", "not-authorized", true)]
    public async Task Any_failure_but_a_rejected_session_fails_the_list(string request, string category, bool succeeds)
    {
        var context = await NewPlayer();
        Script(request, 400, Failure(category, ""));

        var unviewed = await context.Legal.ListUnviewed();

        Assert.Equal(succeeds, unviewed.Success);
        // A failed listing has an empty collection, not a partial one or null.
        Assert.Equal(succeeds ? 2 : 0, unviewed.Documents.Count);
    }

    /// <summary>
    /// The second row combines a null entry, a type that does not match exactly and an entry
    /// without a type. They are skipped without failing the call.
    /// </summary>
    [Theory]
    [InlineData("""{"result":"OK"}""")]
    [InlineData("""{"result":"OK","documents":[null,{"title":"X","type":"Privacy"},{"title":"Y"}]}""")]
    public async Task A_list_without_a_known_type_has_nothing_pending(string list)
    {
        Script("GET legal/documents/list", 200, list);

        Assert.Empty(Succeeded(await Launch().Legal.ListUnviewed()).Documents);
    }

    [Fact]
    public async Task Documents_are_served_by_language_with_a_page_of_plain_text()
    {
        var legal = Launch(new Config { Language = ISO.Language.sv }).Legal;

        // No language is passed, so the one from the config applies.
        var privacy = Succeeded(await legal.GetPrivacy()).Document!;

        Assert.Equal((PrivacyTitle, Legal.DocumentType.Privacy, ISO.Language.sv), (privacy.Title, privacy.Type, privacy.Language));
        using var client = new HttpClient();
        Assert.Equal("Integritet", await client.GetStringAsync(privacy.URL, TestContext.Current.CancellationToken));
        // There is no Swedish text for the terms. That is a success without a document and not a
        // fallback to English, as the explicit request on the next line shows.
        Assert.Null(Succeeded(await legal.GetTermsOfUse()).Document);
        Assert.Equal("Terms", (await legal.GetTermsOfUse(ISO.Language.en)).Document!.Text);
        Assert.Single((await legal.GetNotices(ISO.Language.en)).Documents);
        Assert.Equal(["Integritet", "Notice"], (await legal.ListUnviewed()).Documents.Select(document => document.Text));
        AssertFails(Error.NotFound.NoDocument, await legal.DownloadDocument("T 1", Legal.DocumentType.Notice));
    }
}

namespace ZRQ.Tests;

public sealed class TelemetryTests : PlatformTest
{
    private List<string> Events => Query("SELECT event FROM publisher_events ORDER BY number");

    [Fact]
    public async Task Events_are_posted_in_one_request_without_authorization()
    {
        var context = await NewPlayer();
        context.Telemetry.Enable();
        var events = new Telemetry.Builder().AddEvent("a").AddKeyValue("k", "1").AddKeyValue("k", null).AddEvent("b").Build();

        Succeeded(await context.Telemetry.Send(events));

        var request = Assert.Single(Peer.Requests);
        var time = System.Text.RegularExpressions.Regex.Match(request.Text, @"\d{4}-\d\d-\d\dT\d\d:\d\d:\d\dZ").Value;
        var state = context.InternalContext;
        Assert.Equal(["POST telemetry/v2/vantor"], Requests);
        Assert.DoesNotContain("Authorization", request.Headers.Keys);
        Assert.Equal(
            $$"""{"meta":{"tivane_account_id":"{{state.Cache.Player.UserId}}","universe":"yurm_id","user_id":"dev-1","application_session_id":"{{state.ApplicationSessionId}}","application_version":"","platform_type":"android_handheld"},"data":[{"timestamp":"{{time}}","event":"a","key_values":[{"k":"1"},{"k":null}]},{"timestamp":"{{time}}","event":"b","key_values":[]}]}""",
            request.Text);
        Assert.Equal(["a", "b"], Events);
    }

    [Fact]
    public async Task While_disabled_standard_events_wait_and_the_games_events_are_dropped()
    {
        var context = Launch(new Config { StandardTelemetryEnabled = true });

        AssertFails(Error.InvalidState.TelemetryDisabled, await context.Telemetry.Send(new Telemetry.Builder().AddEvent("lost").Build()));
        AssertFails(Error.InvalidState.TelemetryDisabled, await context.Telemetry.AccountLogin());
        AssertFails(Error.InvalidState.TelemetryDisabled, await context.Shutdown());
        Assert.Empty(Requests);

        context.Telemetry.Enable();
        await WaitForEvents(3);
        context.Telemetry.Disable();
        await context.Telemetry.AccountCreate();
        Assert.Equal(["start_game", "login", "exit_game"], Events);
        Assert.Matches("""^\[\{"exit_type":"exit"\},\{"session_length":"\d+"\}\]$""", Query("SELECT key_values FROM publisher_events")[2]);

        context.Telemetry.Enable();
        await WaitForEvents(4);
        Assert.Equal(["start_game", "login", "exit_game", "create_account"], Events);
    }

    [Fact]
    public async Task A_queued_event_that_fails_is_logged_and_does_not_stop_the_next()
    {
        var context = Launch(new Config { StandardTelemetryEnabled = true });
        await context.Telemetry.AccountLogin();
        ScriptOutage("POST telemetry");

        context.Telemetry.Enable();
        await WaitForEvents(1);

        Assert.Equal(["login"], Events);
        Assert.Contains("Could not auto send Standard Telemetry Start: \"{\"result\":\"Failure\"", LogText);
    }

    [Fact]
    public async Task Skipping_the_legal_checks_reports_start_account_creation_and_login()
    {
        await NewPlayer(config: new Config { StandardTelemetryEnabled = true, SkipLegalChecksAndEnableTelemetry = true });

        await WaitForEvents(3);

        Assert.Equal(["create_account", "login", "start_game"], Events.Order());
        Assert.DoesNotContain("Legal.", LogText);
    }

    [Fact]
    public async Task Without_standard_telemetry_a_shutdown_sends_nothing()
    {
        Succeeded(await Launch(new Config { SkipLegalChecksAndEnableTelemetry = true }).Shutdown());

        Assert.Empty(Requests);
    }

    [Fact]
    public async Task The_platform_keeps_only_the_newest_events()
    {
        var telemetry = Launch(new Config { SkipLegalChecksAndEnableTelemetry = true }).Telemetry;

        foreach (var batch in Enumerable.Range(0, 10_500).Chunk(500))
            Succeeded(await telemetry.Send(batch.Select(number => new Telemetry.Event { Name = $"e{number}" }).ToList()));

        Assert.Equal(Enumerable.Range(500, 10_000).Select(number => $"e{number}"), Events);
    }
}

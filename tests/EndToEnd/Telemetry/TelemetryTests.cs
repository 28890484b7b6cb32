using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Compression;
using Korvex.Testing;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Global.Quality.Controllers;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.System.Analytics;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.CustomerSupport;
using Korvex.Vantor.System.LocalNotification;
using Korvex.Vantor.System.Metrics.Services;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Telemetry;

public sealed class TelemetryTests : IDisposable
{
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("telemetry-");

    public void Dispose() => _data.Delete(recursive: true);

    [Fact]
    public void Loading_times_and_frame_rates_reach_the_local_metrics_endpoint()
    {
        using var game = new PlayedGame(sendsMetrics: true);
        game.Host.Host.Services.Device.Model = "samsung SM-G960F";
        StartSettings.Challenge = "TestBoard";

        game.Start();
        game.Require<ICameraService>().SwitchViewMode();
        game.Host.RunUntil(() => Lines(game).Any(static line => line.StartsWith("extendedfps", StringComparison.Ordinal)));

        Assert.All(game.MetricsExchanges, static exchange =>
        {
            Assert.Equal(("/write?db=client_metrics&precision=ms", 204), (exchange.Path, exchange.Status));
            Assert.DoesNotContain("Content-Type", exchange.Headers.Keys);
        });
        Assert.Matches(@"^contextloading,platform=android,devicemodel=samsungSM-G960F,.*gamearea=Application.*outcome=1i \d{13}$", Lines(game)[0]);
        AssertSent(game, "^contextloading,.*,loadingstep=None,gamearea=Scenario,challengename=TestBoard network=2i,batterylevel=1,");
        AssertSent(game, "^loadingstep,.*,loadingstep=Login,gamearea=Application,havedownloadedassets=false ");
        AssertSent(game, "^extendedfps,.*,challengename=TestBoard,gamearea=Scenario,subgamearea=Build,devicequalitysetting=High ");
        AssertLogged(game, "Android Quality Level <High> Detected By Dictionary Lookup samsungSM-G960F");
        Assert.Empty(game.Host.Log.Errors);
    }

    [Theory]
    [InlineData(true, "startuptimewithtutorial,")]
    [InlineData(false, "startuptimewithouttutorial,")]
    public void A_start_reports_its_duration_once(bool withTutorial, string measurement)
    {
        using var game = new PlayedGame(sendsMetrics: true);

        game.StartAsPlayer(withTutorial);
        game.Host.RunUntil(() => Lines(game).Any(static line => line.StartsWith("startuptime", StringComparison.Ordinal)));

        var report = Assert.Single(Lines(game), static line => line.StartsWith("startuptime", StringComparison.Ordinal));
        Assert.StartsWith(measurement, report);
        Assert.Matches(@"havedownloadedassets=false .*elapsedtime=[\d.]+,downloadedbundlecount=0i,", report);
    }

    [Fact]
    public void Reading_the_privacy_notice_does_not_count_as_loading()
    {
        const int readingSeconds = 1000;
        using var game = new PlayedGame(showsNotice: true, sendsMetrics: true);
        StartSettings.Area = null;
        game.Host.RunUntil(() => game.Ui.IsVisible("Document/Card/Page") && game.Ui.TextOf("Document/Card/Page").Contains("other servers"));
        game.Host.Run(10, readingSeconds / 10f);
        game.Ui.Press("Document/Card/Accept");
        game.Host.RunUntil(() => Lines(game).Any(static line => line.StartsWith("startuptime", StringComparison.Ordinal)));

        var totals = Lines(game).Where(static line => !line.StartsWith("loadingstep", StringComparison.Ordinal));
        Assert.All(totals, static line => Assert.InRange(
            double.Parse(Regex.Match(line, "elapsedtime=([^, ]+)").Groups[1].Value, CultureInfo.InvariantCulture), double.Epsilon, readingSeconds));
    }

    [Fact]
    public void A_failed_loading_step_is_reported()
    {
        using var game = new PlayedGame(sendsMetrics: true);
        game.Faults.Refuse("GET", "inboxmessage", new NimbralException(202, 500, "two\nlines"));
        StartSettings.Area = GameArea.Meta;

        game.Host.RunUntil(() => Lines(game).Any(static line => line.Contains("outcome=0i")));
        game.Host.RunUntil(() => Lines(game).Any(static line => line.StartsWith("restfailure", StringComparison.Ordinal)));

        AssertSent(game, @"^contextloading,.*,loadingstep=\w*Inbox\w*,gamearea=Meta,.*outcome=0i");
        AssertSent(game, "^restfailure,.*,reststatuscode=500,exceptioncode=202 .*exceptionmessage=\"two lines\"");
    }

    [Fact]
    public void A_batch_that_the_database_of_the_settings_file_refuses_is_sent_again()
    {
        var bodies = new ConcurrentQueue<string>();
        using var site = new LocalSite(http =>
        {
            using var body = new MemoryStream();
            http.Request.InputStream.CopyTo(body);
            http.Response.StatusCode = bodies.IsEmpty ? 503 : 204;
            bodies.Enqueue(Unpack(body.ToArray()));
        });
        File.WriteAllText(Path.Combine(_data.FullName, "services.yaml"), $"metrics: {{ address: \"{site.Address}\", sharedKey: key }}");
        using var game = new PlayedGame(data: _data.FullName, sendsMetrics: true);

        game.Start();
        game.Require<ICameraService>().SwitchViewMode();

        // Batches that were stored before the refusal are sent first.
        game.Host.RunUntil(() => bodies.Skip(1).Contains(bodies.FirstOrDefault()), limit: 600);

        Assert.Equal(2, bodies.Count(body => body == bodies.First()));
        Assert.EndsWith("Unable to send multiple metrics! Requeuing for retransmit.", Assert.Single(game.Host.Log.Errors));
        Assert.Empty(game.MetricsExchanges);
    }

    [Fact]
    public void The_balancing_can_switch_metrics_off()
    {
        var source = DataFolders.FindContent();
        foreach (var file in Directory.GetFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(_data.FullName, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        var setting = Path.Combine(_data.FullName, "balancing/standard/ClientMetricsSingleton/ClientMetrics.yaml");
        File.WriteAllText(setting, File.ReadAllText(setting).Replace("IsEnabled: true", "IsEnabled: false"));
        using var game = new PlayedGame(content: _data.FullName, sendsMetrics: true);

        game.StartInMenu();
        game.Host.Run(250);

        Assert.IsType<NullMetricsService>(game.Require<IMetricsService>());
        Assert.IsType<NullMetricsProbeService>(game.Require<IMetricsProbeService>());
        Assert.Empty(game.MetricsExchanges);
    }

    [Fact]
    public void The_build_view_uses_the_detected_quality_and_the_diorama_the_highest()
    {
        using var game = new PlayedGame();
        var device = game.Host.Host.Services.Device;
        device.ApiLevel = 28;
        device.SystemMemoryMegabytes = 5000;
        device.GraphicsMemoryMegabytes = 2000;
        game.Start();
        Assert.Equal(Quality.High, Quality.Level);

        SwitchView(game);
        Assert.Equal(Quality.Low, Quality.Level);
        SwitchView(game);
        Assert.Equal(Quality.High, Quality.Level);
        AssertLogged(game, "Set Quality Level to Low");

        game.Host.OpenTerminal();
        game.Host.TypeCommand("SetDeviceQualityLevel VeryLow");
        SwitchView(game);
        Assert.Equal(Quality.VeryLow, Quality.Level);
    }

    [Fact]
    public void The_debug_metric_reaches_the_endpoint()
    {
        using var game = new PlayedGame(sendsMetrics: true);
        game.OpenTestBench();

        // A batch waits for the next one if the sender was still busy with an earlier one.
        game.Host.RunUntil(() =>
        {
            if (Lines(game).Any(static line => line.Contains("loadingstep=None") && line.Contains("elapsedtime=66.6"))) return true;
            game.Ui.Press("Metrics/Send");
            return false;
        }, limit: 600);
    }

    [Fact]
    public void Chimney_smoke_follows_the_quality_level_and_bloom_is_left_to_the_renderer()
    {
        using var game = new PlayedGame();
        StartSettings.Challenge = "Valley";
        game.Start();
        var smoke = Find.First<QualityController>()!;

        foreach (var (level, hasSmoke) in new[] { (QualityLevel.VeryLow, false), (QualityLevel.Low, true), (QualityLevel.High, true) })
        {
            game.Require<IQualitySettingsService>().SetQualityLevel(level);
            Assert.Equal((level, hasSmoke, true), (level, smoke.IsActiveAndEnabled, PostVolume.StrengthOf("Bloom") > 0));
        }
    }

    [Fact]
    public void The_start_goes_to_the_publisher_and_a_purchase_to_the_attribution_service()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        GlobalServices.Require<IAnalyticsService>().RaiseEvent(new PurchaseAnalyticsEvent(199, "EUR", "order-1"));
        game.Host.RunUntil(() => game.Host.Log.Lines.Any(static line => line.Text.Contains("vantor_start_game event sent")));

        var events = game.PublisherExchanges.Where(static exchange => exchange.Method == "POST")
            .SelectMany(static exchange => JsonNode.Parse(exchange.Body)!["data"]!.AsArray())
            .Where(static entry => (string?)entry!["event"] != "start_game");
        Assert.Equal(
            ["build_type", "country", "UTC_time", "UTC_date", "os_version", "model", "android_id", "balancing_version"],
            Assert.Single(events)!["key_values"]!.AsArray().Select(static pair => pair!.AsObject().Single().Key).Except(["account_level"]));
        var tracked = Assert.Single(game.Host.Log.Lines, static line => line.Text.Contains("Attribution event")).Text;
        Assert.Contains("revenue (199, EUR), transaction order-1 (build_type, Development)", tracked);
        Assert.DoesNotContain(AttributionAnalytics.CURRENCY_KEY, tracked);
    }

    [Fact]
    public void A_reminder_that_falls_due_shows_as_a_banner_until_it_is_clicked()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        var service = game.Require<ILocalNotificationService>();
        service.CancelAllScheduledNotifications();
        var reminder = service.CreateNotification()!;
        reminder.Title = "<b>Due</b>";
        reminder.DeliveryTime = Time.Provider.GetLocalNow().Date.AddDays(3).AddHours(12);
        service.ScheduleNotification(reminder);

        game.Host.Host.SyncWallClock(new DateTimeOffset(reminder.DeliveryTime.Value));
        game.Host.Run(100);
        Assert.Equal("<b>Due</b>", game.Ui.TextOf("ReminderBanner/Content/Card/Title"));
        game.Ui.Press("ReminderBanner/Content/Card");
        game.Host.Run(25);

        Assert.False(game.Ui.IsVisible("ReminderBanner/Content/Card"));
    }

    [Fact]
    public void Every_tab_of_the_help_window_has_answers_and_the_window_closes()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        var support = game.Require<ICustomerSupportService>();

        support.ShowFaq();
        game.Host.Run(25);
        var seen = new HashSet<string>();
        foreach (var tab in (string[])["Trouble", "Data", "Money", "Challenges", "Building"])
        {
            game.Ui.Press($"FaqWindow/Card/Tabs/{tab}");
            Assert.NotEmpty(FaqTexts());
            Assert.All(FaqTexts(), text => Assert.True(seen.Add(text) && !text.Contains('{'), text));
        }

        support.ShowFaq(new() { ["operator"] = "and", ["tags"] = new[] { "Money", "RealMoney" } });
        Assert.Equal(2, FaqTexts().Length);
        game.Ui.Press("FaqWindow/Card/Close");
        support.ShowConversation();
        game.Host.Run(25);
        Assert.True(game.Ui.IsVisible("Entries/Contact"));
        game.Host.PressKey(Key.Escape);
        game.Host.Run(25);

        Assert.Null(Find.First<FaqWindow>());
        game.OpenTab("Shop");
        Assert.Empty(game.Host.Log.Errors);
    }

    private static string[] FaqTexts() =>
    [
        .. Find.First<FaqWindow>()!.Owner.GetComponentsInChildren<PlainLabel>()
            .Where(static label => label.Owner is { IsActiveInHierarchy: true, Name: "Question" or "Answer" })
            .Select(static label => label.Text),
    ];

    private static void SwitchView(PlayedGame game)
    {
        game.Require<ICameraService>().SwitchViewMode();
        game.Host.Run(75);
    }

    private static string Unpack(byte[] body) => Encoding.UTF8.GetString(new GZipCompressor().Decompress(body));

    private static string[] Lines(PlayedGame game) =>
        [.. game.MetricsExchanges.SelectMany(static exchange => Unpack(exchange.Body).Split("\n\n", StringSplitOptions.RemoveEmptyEntries))];

    private static void AssertSent(PlayedGame game, string pattern) =>
        Assert.Contains(Lines(game), line => Regex.IsMatch(line, pattern));

    private static void AssertLogged(PlayedGame game, string text) => Assert.Contains(game.Host.Log.Lines, line => line.Text.Contains(text));
}

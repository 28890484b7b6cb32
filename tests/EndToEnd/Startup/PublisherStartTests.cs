using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Testing;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Publisher;

namespace Korvex.Vantor.EndToEnd.Startup;

public sealed class PublisherStartTests : IDisposable
{
    private const string Accept = "Document/Card/Accept";

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("publisher-start-");

    private static string AcceptedFile => LegalDocuments.AcceptedFile(EngineHost.Current.Services.Folders);

    public void Dispose() => _data.Delete(recursive: true);

    [Fact]
    public void The_first_start_waits_at_the_notice_and_later_starts_remember_it()
    {
        using var game = new PlayedGame(showsNotice: true);

        game.Host.RunUntil(() => ShownText().Contains("other servers"));
        game.Host.Run(100);
        Assert.DoesNotContain("{folder}", ShownText());
        var page = Find.All<WebPagePanel>(includePersistent: true).Single().Owner;
        var (well, text) = ((RectTransform)page.Transform, (RectTransform)page.Children[0].Transform);
        Assert.True(text.Size.Y <= well.Size.Y, "The notice does not fit without scrolling.");
        Assert.All(text.Owner.Children.Where(static line => line.IsActiveInHierarchy), line => Assert.True(((RectTransform)line.Transform).Size.X < well.Size.X));
        Assert.Empty(game.Requests);
        Assert.All(game.PublisherExchanges, static exchange => Assert.Equal("GET", exchange.Method));

        // A restart while the notice is open accepts nothing.
        game.Restart();
        game.Host.RunUntil(() => game.PublisherExchanges.Count == 6 && ShownText().Contains("other servers"));
        PressAccept(game);
        game.Start();

        Assert.True(game.Require<ITivaneService>().IsTelemetryEnabled);
        game.Host.RunUntil(() => game.PublisherExchanges.Any(static exchange => exchange is { Method: "POST", Status: 200 }));

        game.Restart();
        game.Start();
        Assert.Equal(2, game.PublisherExchanges.Count(static exchange => exchange.Path.StartsWith("/publisher/legal/pages", StringComparison.Ordinal)));
        Assert.Empty(game.Host.Log.Errors);
    }

    [Fact]
    public void Notices_come_before_privacy_documents_and_telemetry_after_both()
    {
        var requests = new ConcurrentQueue<string>();
        var events = new ConcurrentQueue<string>();
        using var site = new LocalSite(http =>
        {
            var request = http.Request;
            var path = request.RawUrl!;
            if (request.HttpMethod == "POST") events.Enqueue($"{path} {new StreamReader(request.InputStream).ReadToEnd()}");
            else if (path.StartsWith("/legal", StringComparison.Ordinal)) requests.Enqueue(path);
            Reply(http, 200, path.Split('/', '?') switch
            {
                [_, "page", var type] => $"The {type} page",
                [.., "list"] => """{"result":"OK","documents":[{"title":"PP 1","type":"privacy"},{"title":"T 1","type":"terms-of-use"},{"title":"N 1","type":"notice"}]}""",
                [_, "legal", _, var type, var title, _] =>
                    $$"""{"result":"OK","document":{"title":"{{Uri.UnescapeDataString(title)}}","type":"{{type}}","url":"http://{{request.UserHostName}}/page/{{type}}"} }""",
                _ => """{"result":"OK"}""",
            });
        });
        File.WriteAllText(Path.Combine(_data.FullName, "telemetry-id"), "device-1");
        using var game = PlayAgainst(site);
        game.Host.Host.Services.Device.Platform = "linux";

        game.Host.RunUntil(() => ShownText() == "The notice page");
        Assert.Equal(["/legal/documents/list", "/legal/documents/privacy/PP%201?language=en", "/legal/documents/notice/N%201?language=en"], requests);
        AssertLogged(game, "Tivane SDK has 2 legal documents pending to be signed");
        PressAccept(game);
        game.Host.RunUntil(() => ShownText() == "The privacy page");
        game.Ui.Press(Accept); // the second half of a double click
        Assert.Equal("""{"Documents":["N 1"]}""", File.ReadAllText(AcceptedFile));
        Assert.Empty(events);
        PressAccept(game);
        game.Start();

        Assert.Equal("""{"Documents":["N 1","PP 1"]}""", File.ReadAllText(AcceptedFile));

        // The SDK's start event and the game's own are sent concurrently, and the engine does not track the SDK's.
        using (ExternalWork.Begin()) game.Host.RunUntil(() => events.Count == 2);
        var start = Assert.Single(events, static sent => sent.Contains("\"start_game\""));
        Assert.StartsWith("""/v2/vantor {"meta":{"universe":"yurm_id","user_id":"device-1",""", start);
        Assert.Contains("\"platform_type\":\"linux\"", start);
        Assert.EndsWith("\"event\":\"start_game\",\"key_values\":[{\"loadtype\":\"cold\"}]}]}", start);
    }

    [Theory]
    [InlineData("/missing", "HTTP 404")]
    [InlineData("/empty", "no text")]
    [InlineData("file:///notice.txt", "Only https")]
    public void A_document_that_fails_to_load_can_be_skipped_but_not_accepted(string url, string reason)
    {
        using var site = new LocalSite(http => Reply(http, http.Request.RawUrl == "/missing" ? 404 : 200, http.Request.RawUrl switch
        {
            "/legal/documents/list" => """{"result":"OK","documents":[{"title":"P","type":"privacy"}]}""",
            "/empty" => "",
            _ => $$"""{"result":"OK","document":{"title":"P","type":"privacy","url":"{{new Uri(http.Request.Url!, url)}}"} }""",
        }));
        using var game = PlayAgainst(site);

        game.Host.RunUntil(() => ShownText().Contains(reason));
        game.Host.Run(5);
        Assert.False(game.Ui.IsVisible(Accept));
        game.Ui.Press("Document/Card/Skip");
        game.Start();

        Assert.False(File.Exists(AcceptedFile));
        Assert.False(game.Require<ITivaneService>().IsTelemetryEnabled);
    }

    [Fact]
    public void The_game_starts_without_telemetry_when_the_platform_is_down()
    {
        var requests = 0;
        using var site = new LocalSite(http =>
        {
            requests++;
            Reply(http, 500, """{"result":"Failure","error":{"category":"internal-error","subCategory":"db-error","details":"down"}}""");
        });
        using var game = PlayAgainst(site);

        game.Start();

        Assert.Collection(
            game.Host.Log.Errors,
            static line => Assert.Contains("Tivane | Startup failed - Category: InternalError - Details: down", line),
            static line => Assert.Contains("Tivane SDK failed to start", line));
        Assert.False(game.Require<ITivaneService>().IsTelemetryEnabled);
        AssertLogged(game, "Tivane Telemetry is disabled, events won't be sent");
        Assert.Equal(1, requests);
    }

    [Fact]
    public void An_unattended_run_passes_the_notice_without_accepting_it()
    {
        using var game = new PlayedGame(showsNotice: true);
        StartSettings.DefersLegalDocuments = true;

        game.Start();

        Assert.False(File.Exists(AcceptedFile));
        Assert.False(game.Require<ITivaneService>().IsTelemetryEnabled);
        Assert.All(game.PublisherExchanges, static exchange => Assert.Equal("GET", exchange.Method));
    }

    /// <summary>Accepts the document that is shown, after the time it takes to notice it.</summary>
    private static void PressAccept(PlayedGame game)
    {
        game.Host.Run(30);
        game.Ui.Press(Accept);
    }

    private static string ShownText() => Find.All<GdprConfirmationDisplayElement>(includePersistent: true)
        .SelectMany(static element => element.Owner.GetComponentsInChildren<WebPagePanel>())
        .SelectMany(static page => page.Owner.GetComponentsInChildren<PlainLabel>())
        .Where(static label => label.Owner.IsActiveInHierarchy)
        .Aggregate("", static (text, label) => text + label.Text);

    private static void AssertLogged(PlayedGame game, string text) => Assert.Contains(game.Host.Log.Lines, line => line.Text.Contains(text));

    private static void Reply(HttpListenerContext http, int status, string body)
    {
        http.Response.StatusCode = status;
        http.Response.OutputStream.Write(Encoding.UTF8.GetBytes(body));
    }

    private PlayedGame PlayAgainst(LocalSite site)
    {
        File.WriteAllText(
            Path.Combine(_data.FullName, "services.yaml"),
            $"publisher: {{ address: '{site.Address}', telemetryAddress: '{site.Address}/v2', passwordSalt: salt }}");
        return new PlayedGame(data: _data.FullName, showsNotice: true);
    }
}

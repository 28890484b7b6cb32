/*
 * Runs a real HTTP server inside the test process, so that client code is tested through actual
 * network traffic. Start returns a listening server, Connect creates a client for it, and Handle
 * records a request before it passes it to the current Handler. Tests may replace Handler between
 * calls, and they read Requests afterwards.
 */
using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.Logging;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Handler;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;

namespace Nimbral.Tests.Client;

/// <summary>A loopback server that responds with bytes given by the test and records each request.</summary>
internal sealed class RecordingServer : IAsyncDisposable
{
    private readonly WebApplication _app;

    private RecordingServer(WebApplication app) => _app = app;

    public ConcurrentQueue<Exchange> Requests { get; } = new();

    /// <summary>Handles all following requests.</summary>
    public Func<HttpContext, Task> Handler { get; set; } = Reply(200, "");

    /// <summary>
    /// Port 0 in Start lets the system pick a free port. Urls shows the real one only once the app
    /// has started.
    /// </summary>
    public string Address => _app.Urls.Single() + "/backend";

    public static async Task<RecordingServer> Start()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        var server = new RecordingServer(builder.Build());
        // This overload of Run registers Handle as the end of the pipeline and returns at once;
        // StartAsync opens the port.
        server._app.Run(server.Handle);
        await server._app.StartAsync();
        return server;
    }

    public static Func<HttpContext, Task> Reply(int status, string bytes, string type = "application/x-protobuf") =>
        context =>
        {
            context.Response.StatusCode = status;
            context.Response.ContentType = type;
            return context.Response.Body.WriteAsync(Bytes.Of(bytes)).AsTask();
        };

    public RestServiceAsync Connect(IGlobalResponseHandler? handler = null, int timeout = 30) => new(
        new RestOptions { BaseUri = Address, Timeout = timeout }, new ProtobufRestSerializer(), handler);

    public async ValueTask DisposeAsync()
    {
        using var atOnce = new CancellationTokenSource();
        // A token that is already cancelled skips the graceful wait, so a handler that is still
        // delaying its reply does not hold up the test.
        atOnce.Cancel();
        await _app.StopAsync(atOnce.Token);
        await _app.DisposeAsync();
    }

    private async Task Handle(HttpContext context)
    {
        var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        // RawTarget keeps the escaping as sent. The prefix is cut by length, so "/backend/user" is
        // recorded as "user".
        var target = context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget["/backend/".Length..];
        // Unlike the header collection, this dictionary is case-sensitive.
        var headers = context.Request.Headers.ToDictionary(pair => pair.Key, pair => pair.Value.ToString());
        // Recording comes before the handler, so aborted and unanswered requests are counted too.
        Requests.Enqueue(new Exchange($"{context.Request.Method} {target}", headers, Bytes.ToText(body.ToArray())));
        await Handler(context);
    }

    /// <param name="Line">Method and path as sent, without the server's own prefix.</param>
    public sealed record Exchange(string Line, Dictionary<string, string> Headers, string Body);
}

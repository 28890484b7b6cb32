/*
 * Gives tests a real Kestrel server to send HTTP to, while the replaceable Respond delegate
 * decides each reply. A request passes through Handle, which buffers the body, queues a
 * ReceivedRequest and only then calls Respond, so it is on record even when the reply fails or
 * never comes. The constructor returns once the server listens, so Url is usable at once.
 */
using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace ZRQ.Tests;

/// <summary>A real HTTP server on a free loopback port that records its requests.</summary>
public sealed class Peer : IDisposable
{
    private readonly WebApplication _server;

    public Peer()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            // Port 0 makes the system pick a free port, so the real number exists only after the
            // start; Url must be read after StartAsync.
            options.Listen(IPAddress.Loopback, 0);
            options.Limits.MaxRequestBodySize = null;
        });
        _server = builder.Build();
        _server.Run(Handle);
        _server.StartAsync().GetAwaiter().GetResult();
        Url = _server.Urls.Single();
    }

    public string Url { get; }
    public ConcurrentQueue<ReceivedRequest> Requests { get; } = new();
    public RequestDelegate Respond { get; set; } = http => http.Response.WriteAsync("""{"requestId":"r1","result":"OK"}""");

    public void RespondWith(int status, byte[] body) => Respond = async http =>
    {
        http.Response.StatusCode = status;
        if (body.Length == 0) return;
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(body);
    };

    /// <summary>
    /// The wait ends by cancellation when the connection is aborted, so a client that gives up also
    /// frees the handler.
    /// </summary>
    public void NeverRespond() => Respond = http => Task.Delay(Timeout.Infinite, http.RequestAborted);

    public void Dispose() => ((IDisposable)_server).Dispose();

    private async Task Handle(HttpContext http)
    {
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body);
        // RawTarget keeps the escapes that Request.Path decodes, so a test can tell "PP%201" from
        // "PP 1".
        var line = $"{http.Request.Method} {http.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget}";
        Requests.Enqueue(new(line, http.Request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString()), body.ToArray()));
        // Copying used up the network stream, so Respond gets the rewound buffer and can read the
        // body again.
        body.Position = 0;
        http.Request.Body = body;
        await Respond(http);
    }
}

/// <summary>A request as the server saw it; the line is the method and the undecoded target.</summary>
public sealed record ReceivedRequest(string Line, Dictionary<string, string> Headers, byte[] Body)
{
    public string Text => System.Text.Encoding.UTF8.GetString(Body);
}

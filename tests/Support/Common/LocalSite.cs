/*
 * Answers HTTP requests for a test inside its own process. The constructor binds a free port and
 * starts the Serve loop, which passes each request to the handler until Dispose closes the
 * listener.
 */
using System.Net;
using System.Net.Sockets;
using SkiaSharp;

namespace Korvex.Testing;

/// <summary>A loopback HTTP server that runs the test's handler on a background thread.</summary>
public sealed class LocalSite : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly Action<HttpListenerContext> _respond;

    public LocalSite(Action<HttpListenerContext> respond)
    {
        _respond = respond;
        // HttpListener accepts only prefixes that end in a slash, while Address has none, so
        // callers can append a path such as "/a.png".
        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; } = $"http://127.0.0.1:{FreePort()}";

    /// <summary>A PNG of 3 by 2 pixels.</summary>
    public static byte[] Picture()
    {
        using var bitmap = new SKBitmap(3, 2);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose() => _listener.Close();

    private static int FreePort()
    {
        // Port 0 lets the system choose; the number can be read only after Start.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                var context = await _listener.GetContextAsync();
                _respond(context);
                // Closing sends the response, so the handler must have finished writing when it
                // returns.
                context.Response.Close();
            }
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }
}

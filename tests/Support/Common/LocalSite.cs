using System.Net;
using System.Net.Sockets;
using SkiaSharp;

namespace Korvex.Testing;

/// <summary>A web site on this machine that answers as the test says, from threads of its own.</summary>
public sealed class LocalSite : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly Action<HttpListenerContext> _answer;

    public LocalSite(Action<HttpListenerContext> answer)
    {
        _answer = answer;
        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Task.Run(Answer);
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
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    private async Task Answer()
    {
        try
        {
            while (true)
            {
                var context = await _listener.GetContextAsync();
                _answer(context);
                context.Response.Close();
            }
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // The test is over.
        }
    }
}

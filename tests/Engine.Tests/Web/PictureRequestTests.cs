using System.Net;
using Korvex.Engine.Web;
using SkiaSharp;

namespace Korvex.Engine.Tests.Web;

public sealed class PictureRequestTests
{
    [Theory]
    [InlineData("/picture.png", 200, 3)]
    [InlineData("/text.png", 200, 0)]
    [InlineData("/missing.png", 404, 0)]
    [InlineData("/moved.png", 302, 0)]
    public void What_came_can_be_told_apart(string path, int status, int width)
    {
        using var server = new Server();
        using var host = new TestHost();

        var request = PictureRequest.Send(server.Address + path);
        var before = Time.RealSeconds;
        Assert.False(request.IsDone);
        host.RunUntil(() => request.IsDone);

        Assert.Equal((status, width), (request.Status, request.Picture?.Width ?? 0));
        Assert.Equal((status == 404, width == 0 && status != 404), (request.IsHttpError, request.IsNetworkError));
        Assert.Equal(width == 0, request.ErrorText.Length > 0);
        Assert.True(Time.RealSeconds - before < 5, "the game's clock ran away while the answer was due");
    }

    [Theory]
    [InlineData("http://example.invalid/a.png")]
    [InlineData("file:///etc/hostname")]
    [InlineData("not an address")]
    public void Other_places_are_never_asked(string address)
    {
        using var host = new TestHost();

        var request = PictureRequest.Send(address);
        host.RunUntil(() => request.IsDone);

        Assert.Equal((true, 0), (request.IsNetworkError, request.Status));
    }

    private sealed class Server : IDisposable
    {
        private HttpListener _listener = new();

        public Server()
        {
            for (var port = 20000 + global::System.Environment.ProcessId % 20000; !_listener.IsListening; port++)
            {
                _listener = new HttpListener();
                Address = $"http://localhost:{port}";
                _listener.Prefixes.Add(Address + "/");
                try
                {
                    _listener.Start();
                }
                catch (HttpListenerException) when (port < 60000)
                {
                    // Taken: the next one.
                }
            }

            _ = Task.Run(Answer);
        }

        public string Address { get; private set; } = "";

        public void Dispose() => _listener.Close();

        private async Task Answer()
        {
            var context = await _listener.GetContextAsync();
            var path = context.Request.Url!.AbsolutePath;
            context.Response.StatusCode = path switch { "/missing.png" => 404, "/moved.png" => 302, _ => 200 };
            if (path == "/moved.png") context.Response.RedirectLocation = "/picture.png";
            if (path == "/picture.png") context.Response.OutputStream.Write(Picture());
            if (path == "/text.png") context.Response.OutputStream.Write("no picture"u8);
            context.Response.Close();
        }

        private static byte[] Picture()
        {
            using var bitmap = new SKBitmap(3, 2);
            using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            return data.ToArray();
        }
    }
}

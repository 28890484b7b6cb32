/*
 * Checks the outcomes of TextureRequest: a decoded texture, an HTTP error, or a network error,
 * which includes timeouts and refused addresses. Respond serves the local site's answers, and each
 * request is completed by running a host until IsDone. The last test concerns ExternalWork, whose
 * static pending state is shared between hosts and must not be left set by a download whose host
 * has gone.
 */
using System.Diagnostics;
using System.Net;
using Korvex.Engine.Web;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Web;

public sealed class TextureRequestTests
{
    [Theory]
    [InlineData("/picture.png", 200, 3)]
    [InlineData("/large.png", 200, 3)]
    [InlineData("/text.png", 200, 0)]
    [InlineData("/missing.png", 404, 0)]
    [InlineData("/moved.png", 302, 0)]
    public void Success_HTTP_errors_and_network_errors_are_distinguished(string path, int status, int width)
    {
        using var site = new LocalSite(Respond);
        using var host = new TestHost();

        var request = TextureRequest.Send(site.Address + path);
        var before = Time.RealSeconds;
        var clock = Stopwatch.StartNew();
        Assert.False(request.IsDone);
        host.RunUntil(() => request.IsDone);

        Assert.Equal((status, width), (request.Status, request.Texture?.Width ?? 0));
        // The two flags exclude each other. Data that is no image (200) and an unfollowed redirect
        // (302) are network errors with their status kept, while 404 is the HTTP error.
        Assert.Equal((status == 404, width == 0 && status != 404), (request.IsHttpError, request.IsNetworkError));
        Assert.Equal(width == 0, request.ErrorText.Length > 0);
        // Game time is compared with a real stopwatch, so a slow server or machine does not fail
        // the test; a game clock more than a second ahead does.
        Assert.True(Time.RealSeconds - before < clock.Elapsed.TotalSeconds + 1, "the game clock was fast-forwarded while the request was pending");
    }

    [Theory]
    [InlineData("http://example.invalid/a.png")]
    [InlineData("file:///etc/hostname")]
    [InlineData("not an address")]
    public void Disallowed_addresses_are_never_requested(string address)
    {
        using var host = new TestHost();

        var request = TextureRequest.Send(address);
        host.RunUntil(() => request.IsDone);

        Assert.Equal((true, 0), (request.IsNetworkError, request.Status));
    }

    [Fact]
    public void A_server_that_never_responds_times_out()
    {
        var release = new TaskCompletionSource();
        // The handler blocks until the task is completed, so the client's 20 ms limit is what ends
        // the request.
        using var site = new LocalSite(_ => release.Task.Wait());
        using var host = new TestHost();

        var request = TextureRequest.Send(site.Address + "/picture.png", TimeSpan.FromMilliseconds(20));
        host.RunUntil(() => request.IsDone);
        // Lets the blocked handler return before the site is disposed at the end of the test.
        release.SetResult();

        Assert.True(request.IsNetworkError);
    }

    [Fact]
    public void A_download_that_outlives_its_host_is_not_pending_for_the_next_one()
    {
        using var site = new LocalSite(Respond);

        // The host is disposed right after Send, while the download may still be under way.
        using (new TestHost()) TextureRequest.Send(site.Address + "/picture.png");

        using var next = new TestHost();
        // The new host never sent a request, so pending work seen here could come just from the
        // old download; it has to clear within the limit.
        next.RunUntil(static () => !ExternalWork.IsPending, limit: 5);
    }

    private static void Respond(HttpListenerContext context)
    {
        var path = context.Request.Url!.AbsolutePath;
        context.Response.StatusCode = path switch { "/missing.png" => 404, "/moved.png" => 302, _ => 200 };
        if (path == "/moved.png") context.Response.RedirectLocation = "/picture.png";
        // For /large.png the picture comes first and zero bytes follow. The expected width of 3
        // shows that the extra data does not stop decoding.
        if (path is "/picture.png" or "/large.png") context.Response.OutputStream.Write(LocalSite.Picture());
        // More than 1 MB, chunked and therefore without a Content-Length.
        if (path == "/large.png") context.Response.OutputStream.Write(new byte[2 << 20]);
        if (path == "/text.png") context.Response.OutputStream.Write("no picture"u8);
    }
}

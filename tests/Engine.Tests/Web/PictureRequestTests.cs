/*
 * Checks what a PictureRequest reports for good, unusable, missing and redirected answers, and for
 * addresses it refuses. Answer plays the server on a local site, and the tests run host frames
 * until IsDone, because the result arrives after Send has returned.
 */
using System.Net;
using Korvex.Engine.Web;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Web;

public sealed class PictureRequestTests
{
    [Theory]
    [InlineData("/picture.png", 200, 3)]
    [InlineData("/large.png", 200, 3)]
    [InlineData("/text.png", 200, 0)]
    [InlineData("/missing.png", 404, 0)]
    [InlineData("/moved.png", 302, 0)]
    public void What_came_can_be_told_apart(string path, int status, int width)
    {
        using var site = new LocalSite(Answer);
        using var host = new TestHost();

        var request = PictureRequest.Send(site.Address + path);
        var before = Time.RealSeconds;
        Assert.False(request.IsDone);
        host.RunUntil(() => request.IsDone);

        Assert.Equal((status, width), (request.Status, request.Picture?.Width ?? 0));
        // An HTTP error here means the 404. A 200 without a readable picture and a 302 both count
        // as network errors, so /text.png gives status 200 and IsNetworkError together.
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

        // Refused addresses also finish through IsDone, so callers need no separate path. Status
        // stays 0 because no HTTP answer exists.
        Assert.Equal((true, 0), (request.IsNetworkError, request.Status));
    }

    private static void Answer(HttpListenerContext context)
    {
        var path = context.Request.Url!.AbsolutePath;
        // Status and redirect target are set before the body, because the first write sends the
        // head. Had the redirect been followed, the request would report 200 and a width of 3
        // instead of 302 and 0.
        context.Response.StatusCode = path switch { "/missing.png" => 404, "/moved.png" => 302, _ => 200 };
        if (path == "/moved.png") context.Response.RedirectLocation = "/picture.png";
        if (path is "/picture.png" or "/large.png") context.Response.OutputStream.Write(LocalSite.Picture());
        // More than a million bytes, in pieces whose sum the answer's head does not tell.
        if (path == "/large.png") context.Response.OutputStream.Write(new byte[2 << 20]);
        if (path == "/text.png") context.Response.OutputStream.Write("no picture"u8);
    }
}

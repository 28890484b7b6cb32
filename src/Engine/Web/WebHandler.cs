using System.Net;

namespace Korvex.Engine.Web;

/// <summary>
/// The handler under every HTTP client of the game. It keeps the rules that hold everywhere (no redirects, plain http
/// only to this machine) and counts what is open, so that a test's clock does not outrun an answer.
/// </summary>
public sealed class WebHandler : DelegatingHandler
{
    private const long SmallAnswer = 1 << 20;

    /// <summary>Servers that write an answer piece by piece do not say how long it will be.</summary>
    private const long LargestUntold = 16 << 20;

    public WebHandler() : base(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseCookies = false,
        Proxy = new OutsideProxy(),
    })
    {
    }

    /// <summary>Whether the game may ask this address at all.</summary>
    public static bool IsAllowed(Uri? address) =>
        address is { IsAbsoluteUri: true } && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (!IsAllowed(request.RequestUri)) throw new HttpRequestException("Only https, or http to this machine, is allowed.");
        using var work = OutsideWork.Begin();
        var answer = await base.SendAsync(request, cancellationToken).ConfigureAwait(false);
        // Small answers are there as a whole when the work counts as done; downloads stay streams.
        if (answer.Content.Headers.ContentLength is null or <= SmallAnswer)
            await answer.Content.LoadIntoBufferAsync(LargestUntold, cancellationToken).ConfigureAwait(false);
        return answer;
    }

    /// <summary>The system's proxy, but never on the way to this machine itself.</summary>
    private sealed class OutsideProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}

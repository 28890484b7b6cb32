using System.Net;

namespace Korvex.Engine.Web;

/// <summary>
/// The message handler of all the game's HTTP clients. It enforces common rules (no redirects, plain HTTP only to loopback) and
/// counts pending requests, so that a test's clock does not outrun them.
/// </summary>
public sealed class WebHandler : DelegatingHandler
{
    private const long SmallResponseBytes = 1 << 20;

    /// <summary>The buffer limit for chunked responses, which have no Content-Length.</summary>
    private const long MaxBufferedBytes = 16 << 20;

    public WebHandler() : base(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseCookies = false,
        Proxy = new NonLoopbackProxy(),
    })
    {
    }

    /// <summary>True for HTTPS addresses and for HTTP to loopback.</summary>
    public static bool IsAllowed(Uri? address) =>
        address is { IsAbsoluteUri: true } && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (!IsAllowed(request.RequestUri)) throw new HttpRequestException("Only https, or http to this machine, is allowed.");
        using var work = ExternalWork.Begin();
        var response = await base.SendAsync(request, cancellationToken).ConfigureAwait(false);
        // Buffer small responses before the request stops counting as pending; large downloads are streamed.
        if (response.Content.Headers.ContentLength is null or <= SmallResponseBytes)
            await response.Content.LoadIntoBufferAsync(MaxBufferedBytes, cancellationToken).ConfigureAwait(false);
        return response;
    }

    /// <summary>The system proxy, bypassed for loopback addresses.</summary>
    private sealed class NonLoopbackProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}

namespace Nimbral.ClientAPI;

/// <summary>
/// Makes the HTTP clients of both transports. They carry the player's session and secret, so they speak to nobody but
/// the given address: encrypted unless it is this machine, and without following redirects.
/// </summary>
internal static class BackendHttp
{
    public static HttpClient CreateClient(string baseUri)
    {
        var address = Check(baseUri);
        return new HttpClient(new SocketsHttpHandler
        {
            AllowAutoRedirect = false,
            UseCookies = false,
            UseProxy = !address.IsLoopback,
        })
        {
            BaseAddress = address,
        };
    }

    /// <summary>The address, when it may be given secrets.</summary>
    public static Uri Check(string baseUri)
    {
        var isSafe = Uri.TryCreate(baseUri, UriKind.Absolute, out var address)
            && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));
        return isSafe
            ? address!
            : throw new ArgumentException($"The backend's address must be https, or http on this machine: '{baseUri}'");
    }
}

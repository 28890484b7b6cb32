using Korvex.Engine.Web;

namespace Nimbral.ClientAPI;

/// <summary>
/// Creates the HTTP clients of both transports. Requests carry the player's session and secret, so the clients require
/// HTTPS (except on loopback) and do not follow redirects.
/// </summary>
internal static class BackendHttp
{
    public static HttpClient CreateClient(string baseUri) => new(new WebHandler()) { BaseAddress = Check(baseUri) };

    /// <summary>Returns the address if it is safe to send credentials to; throws otherwise.</summary>
    public static Uri Check(string baseUri)
    {
        return Uri.TryCreate(baseUri, UriKind.Absolute, out var address) && WebHandler.IsAllowed(address)
            ? address
            : throw new ArgumentException($"The backend's address must be https, or http on this machine: '{baseUri}'");
    }
}

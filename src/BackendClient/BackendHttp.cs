using Korvex.Engine.Web;

namespace Nimbral.ClientAPI;

/// <summary>
/// Makes the HTTP clients of both transports. They carry the player's session and secret, so they speak to nobody but
/// the given address: encrypted unless it is this machine, and without following redirects.
/// </summary>
internal static class BackendHttp
{
    public static HttpClient CreateClient(string baseUri) => new(new WebHandler()) { BaseAddress = Check(baseUri) };

    /// <summary>The address, when it may be given secrets.</summary>
    public static Uri Check(string baseUri)
    {
        return Uri.TryCreate(baseUri, UriKind.Absolute, out var address) && WebHandler.IsAllowed(address)
            ? address
            : throw new ArgumentException($"The backend's address must be https, or http on this machine: '{baseUri}'");
    }
}

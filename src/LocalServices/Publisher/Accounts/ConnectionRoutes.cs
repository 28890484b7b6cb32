/*
 * Answers the routes for console account links with fixed results: the listing is an empty array,
 * connecting is refused with the shared rejection for console credentials, and disconnecting
 * reports that there is no such link.
 */
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>Links to console accounts. Console credentials cannot be verified here, so no account ever has a link.</summary>
internal sealed class ConnectionRoutes : IPublisherFeature
{
    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", "accounts/connections/u", static _ => new JObject { ["connections"] = new JArray() }),
        new("PUT", "accounts/xbox/connect/v2", Connect),
        new("PUT", "accounts/psn/connect", Connect),
        new("PUT", "accounts/nintendo/connect", Connect),
        new("PUT", "accounts/xbox/disconnect", Disconnect),
        new("PUT", "accounts/psn/disconnect", Disconnect),
        new("PUT", "accounts/nintendo/disconnect", Disconnect),
    ];

    /// <summary>
    /// Does not look at the body, so a malformed credential gets the same answer as a well-formed
    /// one.
    /// </summary>
    private static object Connect(PublisherCall call) => throw Credentials.ConsoleRejected;

    private static object Disconnect(PublisherCall call) => throw PublisherException.NotFound("no-resource", "The account has no such link");
}

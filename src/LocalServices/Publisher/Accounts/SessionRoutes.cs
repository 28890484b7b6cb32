/*
 * Turns a credential into a game session and ends sessions. Authenticate maps each kind of
 * credential to an Identity, which carries the account, the trust level and, for token
 * credentials, the session to continue. PUT passes that Identity to LogIn, which renews the
 * existing session or opens a new one; GET only describes it and so does not extend any lifetime.
 * Logout relies on the session already attached to the call.
 */
namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>Login, the check of a credential, and logout.</summary>
internal sealed class SessionRoutes : IPublisherFeature
{
    private const string Path = "accounts/sessions/{namespace}";

    public IEnumerable<PublisherRoute> Routes =>
    [
        PublisherRoute.Prepared("PUT", Path, Authenticate, LogIn) with { AllowAnonymous = true },
        new("GET", Path, static call => Describe(call, Authenticate(call), token: null, refreshToken: null)) { AllowAnonymous = true },
        new("DELETE", Path, LogOut),
    ];

    private static Identity Authenticate(PublisherCall call)
    {
        var (kind, credential) = Credentials.FromHeader(call);
        switch (kind)
        {
            case "email_login":
                return new Identity(Credentials.VerifyEmail(call.Database, credential), PublisherSession.FullTrust);
            // A device credential made for another game fails this condition and ends in the
            // default case, while one without a namespace is rejected by Text as a missing
            // parameter.
            case "shadow" when credential.Text("namespace") == call.Values["namespace"]:
                return new Identity(Credentials.VerifyShadow(call.Database, credential), PublisherSession.ShadowTrust);
            case "session":
                var session = PublisherSession.ByToken(call, credential.Text("token")).RequireNamespace(call.Values["namespace"]);
                // The token is passed on so that LogIn can keep it: the client continues with the
                // same token and only its lifetime restarts.
                return new Identity(session.Account, session.Trust, session, credential.Text("token"));
            case "renewal":
                // No token goes into this Identity, so LogIn creates a new one. Renew overwrites
                // the stored hash with it, and the previous session token stops working.
                var renewed = PublisherSession.ByRefreshToken(call, credential.Text("token")).RequireNamespace(call.Values["namespace"]);
                return new Identity(renewed.Account, PublisherSession.RefreshTrust, renewed);
            default:
                throw PublisherException.NotAuthorized("invalid-authentication", "This credential cannot open a session here");
        }
    }

    private static object LogIn(PublisherCall call, Identity identity)
    {
        var token = identity.Token ?? PublisherSession.NewToken();

        // A shadow account logs in with its device again, and a continued session keeps its refresh token.
        var refreshToken = identity is { Session: null, Trust: PublisherSession.FullTrust } ? PublisherSession.NewToken() : null;
        // Renew finds the row by the old token hash, so it throws if the session was closed or
        // renewed under another token after Authenticate read it.
        if (identity.Session is { } session) session.Renew(call, token, identity.Trust);
        else PublisherSession.Open(call, identity.Account, call.Values["namespace"], identity.Trust, token, refreshToken);
        return Describe(call, identity, token, refreshToken);
    }

    private static object? LogOut(PublisherCall call)
    {
        // The namespace is checked before the deletion, so a session cannot be ended through the
        // path of another game.
        call.Session.RequireNamespace(call.Values["namespace"]).Close(call.Database);
        return null;
    }

    /// <summary>
    /// The check of a credential passes null for both tokens, because it issues none.
    /// </summary>
    private static object Describe(PublisherCall call, Identity identity, string? token, string? refreshToken) => new
    {
        session = new
        {
            userid = call.Database.QueryFirst("SELECT id FROM publisher_accounts WHERE number = $1", static row => row.GetString(0), identity.Account),
            @namespace = call.Values["namespace"],
            token,
            timestamp = call.Now.UtcDateTime,
            trustLevel = new { name = identity.Trust },
            refresh_token = refreshToken,
        },
    };

    /// <param name="Session">The session that the credential continues, if it is a token.</param>
    /// <param name="Token">The session token, if that was the credential.</param>
    private sealed record Identity(long Account, string Trust, PublisherSession? Session = null, string? Token = null);
}

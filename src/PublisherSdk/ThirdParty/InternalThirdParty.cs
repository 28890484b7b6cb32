/*
 * Lists, creates and removes the links between the publisher account and console accounts over
 * REST, and stores the answer to the auto-login prompt in the player cache. Link and both Unlink
 * overloads choose a path and an authentication, then hand them to Put, which checks the login,
 * sends the request and parses the reply. GetAccountLinks sends its own request and converts the
 * reply into public records. The prompt state involves no request.
 */
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="ThirdParty"/>.</summary>
    public sealed class InternalThirdParty : InternalService
    {
        public InternalThirdParty(InternalContext context) : base("ThirdParty", context) => context.InternalThirdParty = this;

        /// <summary>
        /// Both Unlink overloads take their path from here, so a new provider needs its own arm.
        /// </summary>
        public static string GetDisconnectUrl(ThirdParty.Provider provider) => provider switch
        {
            ThirdParty.Provider.XboxLive => "accounts/xbox/disconnect",
            ThirdParty.Provider.PSN => "accounts/psn/disconnect",
            ThirdParty.Provider.NintendoAccount => "accounts/nintendo/disconnect",
            _ => "",
        };

        public async Task<ThirdParty.Result.GetAccountLinks> GetAccountLinks(Credential? credential, FlowData? flowData)
        {
            var flow = BeginFlow("ThirdParty.GetAccountLinks", flowData);
            // A login is needed only without a credential, because the session token then stands
            // for the account.
            if (credential is null && !InternalContext.LoggedIn) return NotLoggedIn<ThirdParty.Result.GetAccountLinks>("get the list of linked accounts");

            var request = Request(flow).SetPath("accounts/connections/u").SetAuthHeader(credential ?? new Credential.SessionToken());
            var reply = Parse<_GetAccountLinks>(await request.Send(), flow);
            var result = reply.GetResultObject<ThirdParty.Result.GetAccountLinks>();
            if (!result.Success) return result;

            // Missing connections count as none, so a success gives an empty list and not null.
            // OfType drops null elements, and links whose universe GetProvider does not recognise
            // are left out. The universes "PSN", "xbox" and "other" thus give two links, as the
            // lookup ignores case.
            result.AccountLinks =
            [
                .. (reply.ParseResponse()?.connections ?? []).OfType<_AccountLink>()
                    .Select(link => new ThirdParty.Result.AccountLink(link.accountId, link.userid, ThirdParty.GetProvider(link.universe)))
                    .Where(link => link.Provider != ThirdParty.Provider.Unknown),
            ];
            return result;
        }

        public Task<Result> Link(Credential.ThirdParty credential, FlowData? flowData)
        {
            const string action = "link a third party account";
            var flow = BeginFlow("ThirdParty.Link", flowData);
            // The console credential travels in the body, beside the authentication header. Any
            // other credential, null included, throws straight from the call and not through the
            // task, even before the login check.
            return credential switch
            {
                Credential.ThirdParty.XboxLive => Put("accounts/xbox/connect/v2", action, flow, request => request.SetAuthHeader().SetBody(credential)),
                Credential.ThirdParty.PSN => Put("accounts/psn/connect", action, flow, request => request.SetAuthHeader().SetBody(credential)),
                Credential.ThirdParty.NintendoAccount nintendo =>
                    Put("accounts/nintendo/connect", "link third party Nintendo Account", flow, request => request.SetAuthHeader().SetBody(nintendo)),
                _ => throw new ArgumentException("A console credential is required.", nameof(credential)),
            };
        }

        public Task<Result> Unlink(Credential.ThirdParty credential, FlowData? flowData)
        {
            var provider = credential switch
            {
                Credential.ThirdParty.XboxLive => ThirdParty.Provider.XboxLive,
                Credential.ThirdParty.PSN => ThirdParty.Provider.PSN,
                Credential.ThirdParty.NintendoAccount => ThirdParty.Provider.NintendoAccount,
                _ => throw new ArgumentException("A console credential is required.", nameof(credential)),
            };
            var action = provider == ThirdParty.Provider.NintendoAccount ? "unlink third party Nintendo Account" : "unlink a third party account";
            // Here the console credential itself goes into the authentication header and there is
            // no body, but Put still requires a login.
            return Put(GetDisconnectUrl(provider), action, BeginFlow("ThirdParty.Unlink", flowData), request => request.SetAuthHeader(credential));
        }

        public Task<Result> Unlink(ThirdParty.Provider provider, FlowData? flowData) =>
            Put(GetDisconnectUrl(provider), "unlink a third-party account", BeginFlow("ThirdParty.Unlink", flowData), request => request.SetAuthHeader());

        public void SetAutoLoginPromptState(ThirdParty.AutoLoginPromptState state)
        {
            // The state must be set before the save, or the file would keep the previous answer.
            InternalContext.Cache.Player.SetThirdPartyAutoLoginPromptState(state);
            InternalContext.Cache.Player.SaveCacheToDisk();
        }

        /// <summary>
        /// Checks the login before running the callback, so nothing is built or sent when logged
        /// out. The action text serves only that failure result.
        /// </summary>
        private async Task<Result> Put(string path, string action, FlowData flow, Func<_RequestBuilder, _RequestBuilder> complete)
        {
            if (!InternalContext.LoggedIn) return NotLoggedIn(action);
            var request = complete(Request(flow).SetRestMethod(HTTP.RESTMethod.PUT).SetPath(path));
            return Parse(await request.Send(), flow).GetResultObject();
        }

        /// <summary>
        /// Parse fills this from the reply, so the member names belong to the wire format.
        /// </summary>
        private sealed record _AccountLink(string? accountId, string? userid, string? universe);

        private sealed class _GetAccountLinks : _defaultHTTPBody
        {
            /// <summary>
            /// The array and its elements may both be null, which GetAccountLinks allows for.
            /// </summary>
            public _AccountLink?[]? connections { get; set; }
        }
    }
}

using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalAccount
    {
        /// <summary>A failed login leaves an existing session as it is.</summary>
        public async Task<Account.Result.Login> Login(Credential credential, FlowData? flowData)
        {
            var flow = BeginFlow("Account.Login", flowData);
            var login = await PerformLoginCall(credential, flow);
            return login.Success ? await LoginSucceeded(login, flow) : CastResult<Account.Result.Login>(login);
        }

        /// <summary>Opens a session on the platform without caching it.</summary>
        public async Task<_Login> PerformLoginCall(Credential credential, FlowData? flowData)
        {
            var flow = BeginFlow("Account.PerformLoginCall", flowData, LogLevel.L0_Info);
            var reply = await SendSessionRequest(HTTP.RESTMethod.PUT, credential, flow);
            var login = reply.GetResultObject<_Login>();
            if (!login.Success) return login;

            if (reply.ParseResponse()?.session is not { userid.Length: > 0, token.Length: > 0 } session)
            {
                // The body is left out of the error because it may hold a token.
                var error = new Error(Error.InvalidNetworkResponse.UnexpectedResponseError, "The login response has no session", "");
                return new _Login { RequestId = login.RequestId, Error = error };
            }

            if (session.trustLevel?.name is { } trustLevel) login.TrustLevel = TrustLevel.GetTrustLevel(trustLevel);
            login.UserId = session.userid;
            login.Namespace = session.@namespace;
            login.Token = session.token;
            login.RefreshToken = session.refresh_token;
            login.Timestamp = ParseOptionalDateTime(session.timestamp, nameof(PerformLoginCall), "timestamp", flow);
            return login;
        }

        public async Task<Result> TryCreateSession(Credential credential, FlowData? flowData) =>
            (await SendSessionRequest(HTTP.RESTMethod.PUT, credential, BeginFlow("Account.TryCreateSession", flowData))).GetResultObject();

        public async Task<Result> TryFetchSession(Credential credential, FlowData? flowData) =>
            (await SendSessionRequest(HTTP.RESTMethod.GET, credential, BeginFlow("Account.TryFetchSession", flowData))).GetResultObject();

        public async Task<Result> Logout(FlowData? flowData)
        {
            var flow = BeginFlow("Account.Logout", flowData);
            var reply = InternalContext.LoggedIn ? await SendSessionRequest(HTTP.RESTMethod.DELETE, new Credential.SessionToken(), flow) : null;
            InternalContext.ClearLoginSession(hardClear: true);
            if (reply is null) return NotLoggedIn("log out from account");

            var result = reply.GetResultObject();
            return result.Error is { } error ? new Result { Error = new Error(Error.InternalError.RemoteLogoutFailed, error.Details, error.Raw) } : result;
        }

        private async Task<_ZRQResponseParser<_AccountLogin>> SendSessionRequest(HTTP.RESTMethod method, Credential credential, FlowData flow)
        {
            var request = Request(flow).SetRestMethod(method).SetPath("accounts/sessions").AddNamespaceToPath().SetAuthHeader(credential);
            return Parse<_AccountLogin>(await request.Send(), flow);
        }

        private DateTime? ParseOptionalDateTime(string? input, string functionName, string timeDescriptor, FlowData flow) =>
            input is null ? null : ParseDateTime(input, functionName, timeDescriptor, flow);

        /// <summary>The session that a login opened.</summary>
        public sealed class _Login : Result
        {
            public string UserId { get; set; } = "";

            /// <summary>0, which is not a member, when the response names no level.</summary>
            public TrustLevel.Level TrustLevel { get; set; }

            public string? Namespace { get; set; }
            public string Token { get; set; } = "";
            public DateTime? Timestamp { get; set; }
            public string? RefreshToken { get; set; }
        }

        private sealed class _AccountLogin : _defaultHTTPBody
        {
            public _Session? session { get; set; }
        }

        private sealed record _Session(string? userid, string? @namespace, string? token, string? timestamp, _TrustLevel? trustLevel, string? refresh_token);

        private sealed record _TrustLevel(string? name);
    }
}

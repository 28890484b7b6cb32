namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Account"/>. It keeps no state of its own; the session is in the context's cache.</summary>
    public sealed partial class InternalAccount : InternalService
    {
        public InternalAccount(InternalContext context) : base("Account", context) => context.InternalAccount = this;

        private Config Config => InternalContext.Config;
        private ThirdParty.AutoLoginPromptState PromptState => InternalContext.Cache.Player.ThirdPartyAutoLoginPromptState;

        public async Task<Account.Result.Startup> Startup(FlowData? flowData)
        {
            var flow = BeginFlow("Account.Startup", flowData);
            var login = await DoDiskSessionStartup(flow) ?? await DoThirdPartyStartup(flow) ?? await DoShadowStartup(flow);
            if (login is not null) return new Account.Result.Startup(login, PromptState);

            var legal = await CheckLegalDocuments(flow, flowData);
            if (!legal.Success) return CastResult<Account.Result.Startup>(legal);

            return new Account.Result.Startup
            {
                Success = true,
                LegalDocuments = legal.Documents,
                ThirdParty = await CheckThirdPartyState(null),
                AutoLoginPromptState = PromptState,
            };
        }

        // Each way of logging in returns null when it does not apply or was rejected, so that the next one is tried.
        private async Task<Account.Result.Login?> DoDiskSessionStartup(FlowData flow)
        {
            var session = InternalContext.Cache.Session;
            List<Credential> stored = [];
            if (!string.IsNullOrEmpty(session.SessionToken)) stored.Add(new Credential.SessionToken(session.SessionToken));
            if (!string.IsNullOrEmpty(session.RefreshToken)) stored.Add(new Credential.RefreshToken(session.RefreshToken));
            foreach (var credential in stored)
            {
                if (await PerformDiskSessionLogin(credential, flow) is { } login) return login;
            }

            if (stored.Count > 0) InternalContext.ClearLoginSession(hardClear: true);
            return null;
        }

        private async Task<Account.Result.Login?> DoThirdPartyStartup(FlowData flow)
        {
            if (Config.ThirdParty.AutoLogin != true || PromptState != ThirdParty.AutoLoginPromptState.AutoLoginAccepted) return null;
            return Config.ThirdParty switch
            {
                { Psn.Enabled: true } => await PerformDiskSessionLogin(new Credential.ThirdParty.PSN(), flow),
                { Xbox.Enabled: true } => await PerformDiskSessionLogin(new Credential.ThirdParty.XboxLive(), flow),
                { Nintendo.Enabled: true } => await PerformDiskSessionLogin(new Credential.ThirdParty.NintendoAccount(), flow),
                _ => null,
            };
        }

        private async Task<Account.Result.Login?> DoShadowStartup(FlowData flow)
        {
            if (Config.Shadow.Enabled != true) return null;
            if (await PerformDiskSessionLogin(new Credential.Shadow(), flow) is { } login) return login;
            return Config.Shadow.AutoCreate == true ? await Create(new Credential.Shadow(), flow) : null;
        }

        /// <summary>Returns null only for a rejected credential. Other failures end the start-up, so an offline device keeps its session.</summary>
        private async Task<Account.Result.Login?> PerformDiskSessionLogin(Credential credential, FlowData flow)
        {
            var login = await PerformLoginCall(credential, flow);
            if (login.Success) return await LoginSucceeded(login, flow);
            return login.Error == Error.BaseCategory.NotAuthorized ? null : CastResult<Account.Result.Login>(login);
        }

        private async Task<Account.Result.Login> LoginSucceeded(_Login login, FlowData flow)
        {
            InternalContext.SetLoggedIn(login.UserId, login.Token, login.RefreshToken, login.TrustLevel, login.Namespace, flow);

            var isFullAccount = login.TrustLevel is not (TrustLevel.Level.Undefined or TrustLevel.Level.Shadow);
            if (isFullAccount && Config.Shadow is { Enabled: true, AutoMerge: true } && await MergeDeviceAccount(flow) is { Success: false } failure)
            {
                Log("Clearing login session", LogLevel.L1_Debug, flow);
                InternalContext.ClearLoginSession(hardClear: false);
                return CastResult<Account.Result.Login>(failure);
            }

            var legal = await CheckLegalDocuments(flow, flow);
            if (!legal.Success) return CastResult<Account.Result.Login>(legal);

            return new Account.Result.Login
            {
                Success = true,
                LegalDocuments = legal.Documents,
                UserId = login.UserId,
                SessionToken = login.Token,
                TrustLevel = login.TrustLevel,
                ThirdParty = await CheckThirdPartyState(flow),
            };
        }

        private async Task<Result> MergeDeviceAccount(FlowData flow)
        {
            var shadow = await Exists(new Credential.Shadow(), flow);
            return shadow.AccountExists ? await Merge(new Credential.Shadow(), flow) : shadow;
        }

        /// <summary>Remembers the pending documents, or enables telemetry when there are none. A failure logs the player out softly.</summary>
        private async Task<Legal.Result.ListUnviewed> CheckLegalDocuments(FlowData flow, FlowData? telemetryFlow)
        {
            var legal = Config.SkipLegalChecksAndEnableTelemetry == true
                ? new Legal.Result.ListUnviewed { Success = true }
                : await InternalContext.InternalLegal.ListUnviewed(flow);

            if (!legal.Success) InternalContext.ClearLoginSession(hardClear: false);
            else if (legal.Documents.Count > 0) InternalContext.Cache.Player.SetUnviewedDocuments([.. legal.Documents]);
            else InternalContext.InternalTelemetry.EnableUnlessUnderAge(telemetryFlow);
            return legal;
        }

        private async Task<Account.Result.ThirdParty> CheckThirdPartyState(FlowData? flow)
        {
            List<Credential> consoles = [];
            if (Config.ThirdParty.Xbox.Enabled == true) consoles.Add(new Credential.ThirdParty.XboxLive());
            if (Config.ThirdParty.Psn.Enabled == true) consoles.Add(new Credential.ThirdParty.PSN());
            if (Config.ThirdParty.Nintendo.Enabled == true) consoles.Add(new Credential.ThirdParty.NintendoAccount());

            var state = new Account.Result.ThirdParty();
            foreach (var console in consoles)
            {
                var found = await InternalContext.InternalThirdParty.GetAccountLinks(console, flow);
                if (found.AccountLinks is [var first, ..]) state.TivaneAccountLinks.Add(first);
            }

            var own = await InternalContext.InternalThirdParty.GetAccountLinks(null, null);
            state.ThirdPartyAccountLinks = own.AccountLinks ?? [];
            return state;
        }
    }
}

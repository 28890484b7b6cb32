namespace ZRQ;

public static partial class SDK
{
    /// <summary>Links console accounts to the publisher account, and stores the player's answer to the auto-login prompt.</summary>
    public sealed class ThirdParty(InternalContext context) : Service
    {
        private const string PromptNotShownText = "AutoLoginPromptNotShown";

        private static readonly Dictionary<string, AutoLoginPromptState> _autoLoginPromptStates = new()
        {
            ["AutoLoginAccepted"] = AutoLoginPromptState.AutoLoginAccepted,
            ["AutoLoginRejected"] = AutoLoginPromptState.AutoLoginRejected,
            [PromptNotShownText] = AutoLoginPromptState.PromptNotShown,
        };

        private static readonly Dictionary<string, Provider> _providers = new()
        {
            ["psn"] = Provider.PSN,
            ["xbox"] = Provider.XboxLive,
            ["nintendo"] = Provider.NintendoAccount,
        };

        /// <summary>The network that a console account belongs to.</summary>
        public enum Provider { XboxLive = 0, PSN = 1, NintendoAccount = 2, Unknown = 3 }

        /// <summary>Whether the player agreed to be logged in with the console account at start-up.</summary>
        public enum AutoLoginPromptState { PromptNotShown = 0, AutoLoginAccepted = 1, AutoLoginRejected = 2 }

        public InternalThirdParty InternalThirdParty { get; } = new(context);

        /// <summary>Returns the stored name of a state.</summary>
        public static string GetAutoLoginPromptState(AutoLoginPromptState promptState) =>
            _autoLoginPromptStates.FirstOrDefault(entry => entry.Value == promptState).Key ?? PromptNotShownText;

        public static AutoLoginPromptState GetAutoLoginPromptState(string? promptState) => _autoLoginPromptStates.GetValueOrDefault(promptState ?? "");

        public static Provider GetProvider(string? provider) => _providers.GetValueOrDefault(provider?.ToLowerInvariant() ?? "", Provider.Unknown);

        /// <summary>Lists the links of the credential's account, or of the logged-in account when there is no credential.</summary>
        public Task<Result.GetAccountLinks> GetAccountLinks(Credential? credential = null) => InternalThirdParty.GetAccountLinks(credential, null);

        public Task<SDK.Result> Link(Credential.ThirdParty credential) => InternalThirdParty.Link(credential, null);
        public Task<SDK.Result> Unlink(Credential.ThirdParty credential) => InternalThirdParty.Unlink(credential, null);
        public Task<SDK.Result> Unlink(Provider provider) => InternalThirdParty.Unlink(provider, null);

        public void SetAutoLoginPromptState(AutoLoginPromptState autoLoginPromptState) => InternalThirdParty.SetAutoLoginPromptState(autoLoginPromptState);

        /// <summary>The results of the console account operations.</summary>
        public static class Result
        {
            /// <summary>A link between a publisher account and a console account.</summary>
            public sealed record AccountLink(string? TivaneUserId, string? ThirdPartyUserId, Provider Provider);

            /// <summary>The links of one account.</summary>
            public sealed class GetAccountLinks : SDK.Result
            {
                /// <summary>Null after a failure.</summary>
                public List<AccountLink>? AccountLinks { get; set; }
            }
        }
    }
}

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class Account
    {
        /// <summary>The results of the account operations.</summary>
        public static class Result
        {
            /// <summary>The new session, and what the player has to see before playing.</summary>
            public class Login : SDK.Result
            {
                public Login() { }

                public Login(Login other) : base(other)
                {
                    LegalDocuments = other.LegalDocuments;
                    UserId = other.UserId;
                    SessionToken = other.SessionToken;
                    TrustLevel = other.TrustLevel;
                    ThirdParty = other.ThirdParty;
                }

                /// <summary>The documents that the player still has to view; null after a failure.</summary>
                public List<Legal.Result.Document>? LegalDocuments { get; set; }

                public string? UserId { get; set; }
                public string? SessionToken { get; set; }
                public TrustLevel.Level TrustLevel { get; set; } = SDK.TrustLevel.Level.Undefined;
                public ThirdParty ThirdParty { get; set; } = new();
            }

            /// <summary>A start-up also succeeds when nobody is logged in.</summary>
            public sealed class Startup : Login
            {
                public Startup() { }

                public Startup(Login login, SDK.ThirdParty.AutoLoginPromptState promptState) : base(login)
                {
                    IsLoggedIn = login.Success;
                    AutoLoginPromptState = promptState;
                }

                public bool IsLoggedIn { get; set; }
                public SDK.ThirdParty.AutoLoginPromptState AutoLoginPromptState { get; set; }
            }

            /// <summary>The login that follows the creation of an account.</summary>
            public sealed class Create : Login
            {
                public Create() { }

                public Create(Login login) : base(login) { }
            }

            /// <summary>The console links that a start-up or login found.</summary>
            public sealed class ThirdParty
            {
                /// <summary>For each enabled console, the publisher account that its user is linked to.</summary>
                public List<SDK.ThirdParty.Result.AccountLink> TivaneAccountLinks { get; set; } = [];

                /// <summary>The console accounts that are linked to the logged-in account.</summary>
                public List<SDK.ThirdParty.Result.AccountLink> ThirdPartyAccountLinks { get; set; } = [];

                public bool IsLinkedTo(SDK.ThirdParty.Provider provider) => ThirdPartyAccountLinks.Exists(link => link.Provider == provider);
            }

            /// <summary>Whether the platform accepts a credential.</summary>
            public sealed class Exists : SDK.Result
            {
                public bool AccountExists { get; set; }
            }

            /// <summary>The personal details of an account. Null means that the platform has no value.</summary>
            public sealed class GetDetails : SDK.Result
            {
                public string? Email { get; set; }
                public bool IsEmailVerified { get; set; }
                public DateTime? CreationDate { get; set; }
                public string? Referer { get; set; }
                public string? Source { get; set; }
                public ISO.Language Language { get; set; } = ISO.Language.Undefined;
                public ISO.Country Country { get; set; } = ISO.Country.Undefined;
                public DateTime? DateOfBirth { get; set; }
                public string? FirstName { get; set; }
                public string? LastName { get; set; }
                public string? AddressLine1 { get; set; }
                public string? AddressLine2 { get; set; }
                public string? City { get; set; }
                public string? State { get; set; }
                public string? ZipCode { get; set; }
                public string? Phone { get; set; }
            }
        }
    }
}

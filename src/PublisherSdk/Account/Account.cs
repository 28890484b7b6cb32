namespace ZRQ;

public static partial class SDK
{
    /// <summary>The player's publisher account: start-up, login and account management.</summary>
    public sealed partial class Account(InternalContext context) : Service
    {
        public InternalAccount InternalAccount { get; } = new(context);

        /// <summary>Logs in with the stored session, a console account or a shadow account, as configured, and lists the pending legal documents.</summary>
        public Task<Result.Startup> Startup() => InternalAccount.Startup(null);

        public Task<Result.Login> Login(Credential credential) => InternalAccount.Login(credential, null);

        /// <summary>Always removes the session from the device, even when the result is a failure.</summary>
        public Task<SDK.Result> Logout() => InternalAccount.Logout(null);

        /// <summary>Creates a full account and logs in with it.</summary>
        public Task<Result.Create> Create(
            Credential.EmailAndPassword emailAndPassword, ISO.Language language, ISO.Country country, DateTime dateOfBirth,
            string? source = null, string? referer = null, string? sourceService = null, string? campaign = null, string? medium = null,
            string? channel = null, string? firstName = null, string? lastName = null, string? addressLine1 = null, string? addressLine2 = null,
            string? city = null, string? state = null, string? zipCode = null, string? phone = null, string? emailTemplate = null,
            string? landingUrl = null, string? refererAccount = null, bool marketingPermission = false) =>
            InternalAccount.Create(
                emailAndPassword,
                new(source, referer, sourceService, campaign, medium, channel),
                new(language, country, InternalAccount.FormatDate(dateOfBirth), firstName, lastName, addressLine1, addressLine2, city, state, zipCode, phone),
                new(emailTemplate, landingUrl, refererAccount, marketingPermission),
                null);

        /// <summary>Creates an account that is tied to a device and logs in with it.</summary>
        public Task<Result.Create> Create(Credential.Shadow shadowCredential) => InternalAccount.Create(shadowCredential, null);

        /// <summary>Changes the details that are not null.</summary>
        public Task<SDK.Result> UpdateDetails(
            ISO.Language? language = null, ISO.Country? country = null, DateTime? dateOfBirth = null, string? firstName = null, string? lastName = null,
            string? addressLine1 = null, string? addressLine2 = null, string? city = null, string? state = null, string? zipCode = null,
            string? phone = null) =>
            InternalAccount.UpdateDetails(
                new(language, country, InternalAccount.FormatDate(dateOfBirth), firstName, lastName, addressLine1, addressLine2, city, state, zipCode, phone),
                null);

        public Task<Result.GetDetails> GetDetails() => InternalAccount.GetDetails(null);

        /// <summary>A rejected credential, such as a wrong password, reads as "no account".</summary>
        public Task<Result.Exists> Exists(Credential credential) => InternalAccount.Exists(credential, null);

        /// <summary>Merges the credential's account into the logged-in one and waits for the platform to finish.</summary>
        public Task<SDK.Result> Merge(Credential credentials) => InternalAccount.Merge(credentials, null);

        public Task<SDK.Result> ResetPassword(string email, string? template = null) => InternalAccount.ResetPassword(email, template, null);

        /// <summary>Gives the logged-in shadow account an e-mail address and a password.</summary>
        public Task<SDK.Result> Upgrade(
            Credential.EmailAndPassword emailAndPassword, DateTime dateOfBirth, string? emailTemplate = null, string? landingUrl = null,
            bool marketingPermission = false) =>
            InternalAccount.Upgrade(emailAndPassword, dateOfBirth, emailTemplate, landingUrl, marketingPermission);
    }
}

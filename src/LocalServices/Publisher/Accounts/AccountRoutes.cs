using System.Globalization;
using System.Net.Mail;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Players;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>Creates and upgrades accounts and stores their personal details. No mail is ever sent, so no address is verified.</summary>
/// <param name="passwordSalt">The salt that the SDK appends to a password before it sends the hash in a login.</param>
/// <param name="log">The request log.</param>
/// <param name="passwordIterations">See <see cref="LocalServicesOptions.PasswordIterations"/>.</param>
internal sealed class AccountRoutes(string passwordSalt, RequestLog log, int passwordIterations) : IPublisherFeature
{
    private const string DateOfBirth = "dateOfBirth";

    private static readonly string[] _detailNames =
        ["language", "country", DateOfBirth, "firstName", "lastName", "addressLine1", "addressLine2", "city", "state", "zipCode", "phone"];

    public IEnumerable<PublisherRoute> Routes =>
    [
        PublisherRoute.Prepared("POST", "accounts", ReadLogin, Create) with { AllowAnonymous = true },
        new("POST", "accounts/shadow", CreateShadow) { AllowAnonymous = true },
        PublisherRoute.Prepared("POST", "accounts/credentials", ReadLogin, Upgrade),
        new("POST", "accounts/password-reset", ResetPassword) { AllowAnonymous = true, Writes = false },
        new("GET", "accountdetails", GetDetails),
        new("PUT", "accountdetails", UpdateDetails),
    ];

    private static object? Create(PublisherCall call, EmailLogin login)
    {
        RequireUnused(call, login.Email);
        var body = call.Body();
        call.Database.Execute(
            "INSERT INTO publisher_accounts (id, created, email, salt, hash, source, referer, details) VALUES ($1, $2, $3, $4, $5, $6, $7, $8)",
            Guid.NewGuid(), call.Now, login.Email, login.Secret.Salt, login.Secret.Hash, body.OptionalText("source"), body.OptionalText("referer"),
            body.Optional("details") is { } details ? ReadDetails(details) : "{}");
        return null;
    }

    private static object? CreateShadow(PublisherCall call)
    {
        var added = call.Database.Execute(
            "INSERT INTO publisher_accounts (id, created, device) VALUES ($1, $2, $3) ON CONFLICT DO NOTHING",
            Guid.NewGuid(), call.Now, Credentials.DeviceHash(call.Body()["shadow"]));
        return added == 1 ? null : throw PublisherException.Duplicate("account-exists", "This device already has an account");
    }

    // The device stays a credential of the account; otherwise the next start would give the player a new, empty one.
    private static object? Upgrade(PublisherCall call, EmailLogin login)
    {
        RequireUnused(call, login.Email);
        var changed = call.Database.Execute(
            "UPDATE publisher_accounts SET email = $1, salt = $2, hash = $3 WHERE number = $4 AND email IS NULL",
            login.Email, login.Secret.Salt, login.Secret.Hash, call.Account);
        return changed == 1 ? null : throw PublisherException.Duplicate("account-exists", "The account already has an e-mail address");
    }

    private static object? GetDetails(PublisherCall call) => call.Database.QueryFirst(
        "SELECT ifnull(email, ''), created, ifnull(referer, ''), ifnull(source, ''), details FROM publisher_accounts WHERE number = $1",
        static row => new
        {
            account = new
            {
                email = row.GetString(0),
                isEmailVerified = "false",
                creationDate = DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1)).UtcDateTime,
                referer = row.GetString(2),
                source = row.GetString(3),
            },
            accountDetails = new JRaw(row.GetString(4)),
        },
        call.Account);

    private static object? UpdateDetails(PublisherCall call)
    {
        call.Database.Execute("UPDATE publisher_accounts SET details = json_patch(details, $1) WHERE number = $2", ReadDetails(call.Body()), call.Account);
        return null;
    }

    /// <summary>Returns the known members as a JSON object.</summary>
    private static string ReadDetails(JsonInput input)
    {
        if (input.OptionalText(DateOfBirth) is { } date && !DateOnly.TryParseExact(date, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _))
            throw PublisherException.InvalidInput("invalid-format", $"'{DateOfBirth}' must have the form yyyy-MM-dd");

        var details = new JObject();
        foreach (var name in _detailNames)
        {
            if (input.OptionalText(name) is { } value) details[name] = value;
        }

        return details.ToString(Formatting.None);
    }

    // The address must be ASCII because a login carries it in an HTTP header.
    private static string ReadEmail(JsonInput body) =>
        body.Text("email") is var email && System.Text.Ascii.IsValid(email) && MailAddress.TryCreate(email, out var parsed) && parsed.Address == email
            ? email
            : throw new PublisherException(400, "bad-user-input", "invalid-email", "The e-mail address is not valid");

    private static void RequireUnused(PublisherCall call, string email)
    {
        if (call.Database.QueryLong("SELECT count(*) FROM publisher_accounts WHERE email = $1", email) > 0)
            throw PublisherException.Duplicate("account-exists", "An account with this e-mail address exists");
    }

    // This request has the plain password, but a login has only the SDK's hash of it, so that hash is the secret to protect.
    private EmailLogin ReadLogin(PublisherCall call)
    {
        var body = call.Body();
        var hash = Convert.ToHexStringLower(Credentials.Hash(body.Text("password") + passwordSalt));
        return new EmailLogin(ReadEmail(body), Secret.Of(hash, passwordIterations));
    }

    // The response does not reveal whether the address has an account.
    private object? ResetPassword(PublisherCall call)
    {
        ReadEmail(call.Body());
        log.Info("A password reset was requested. The local platform sends no mail.");
        return null;
    }

    private sealed record EmailLogin(string Email, Secret Secret);
}

using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Nimbral.Common.Authentication;
using Nimbral.Common.Exceptions;
using Nimbral.Common.User;
using Paths = Nimbral.Common.Routes;

namespace Korvex.LocalServices.Players;

/// <summary>Routes for creating guest accounts, logging in and renaming.</summary>
internal sealed class PlayerRoutes(RequestLog log, int passwordIterations) : IRoutes
{
    private const string RecreatedAccountName = "Guest";

    public IEnumerable<Route> Routes =>
    [
        Route.Prepared("POST", Paths.User.Create, HashSecret, Create) with { AllowAnonymous = true },
        Route.Prepared("POST", Paths.Authentication.Authenticate, CheckSecret, LogIn) with { AllowAnonymous = true },
        new("POST", Paths.Authentication.AuthenticateWithoutValidation, LogInWithoutSecret) { AllowAnonymous = true, DeveloperOnly = true, Writes = true },
        new("GET", Paths.User.ReadOther, call => PlayerRecords.Read(call.Database, call.Balancing, call.Values["id"])),
        new("PUT", Paths.User.UpdateName, Rename) { Writes = true },
    ];

    private Secret HashSecret(Call call)
    {
        var request = call.Body<CreateUserRequest>();
        PlayerName.Check(request.Name);
        return Secret.Of(RequireValidation(request.Validation), passwordIterations);
    }

    private static object Create(Call call, Secret secret)
    {
        var id = Accounts.NewId();
        var name = PlayerName.Check(call.Body<CreateUserRequest>().Name);
        Accounts.Create(call.Database, call.Balancing, id, name, secret, call.Now);
        return PlayerRecords.Read(call.Database, call.Balancing, id);
    }

    /// <summary>Rejects a wrong secret. For an unknown account, returns the hashed secret with which to recreate it.</summary>
    private Secret? CheckSecret(Call call)
    {
        var request = call.Body<LoginRequest>();
        var validation = RequireValidation(request.Validation);
        if (Find(call.Database, request.UserId!) is not { } account)
            return Accounts.IsValidId(request.UserId!) ? Secret.Of(validation, passwordIterations) : throw WrongSecret();

        Verify(account, validation);
        return null;
    }

    private object LogIn(Call call, Secret? newSecret)
    {
        var request = call.Body<LoginRequest>();
        if (Find(call.Database, request.UserId!) is not { } account)
        {
            // The client keeps using its stored id, so recreate the account: otherwise a lost database would lock its player out.
            log.Info($"Unknown player {request.UserId}: the account was recreated");
            var player = Accounts.Create(call.Database, call.Balancing, request.UserId!, RecreatedAccountName, newSecret!, call.Now);
            return OpenSession(call, player, request);
        }

        // A concurrent login may have created the account since CheckSecret ran.
        if (newSecret is not null) Verify(account, request.Validation!);
        return OpenSession(call, account.Player, request);
    }

    private static object LogInWithoutSecret(Call call)
    {
        var request = call.Body<LoginRequest>();
        var account = Find(call.Database, request.UserId!) ?? throw KnownErrors.General.NotFound;
        return account.Secret is null ? throw WrongSecret() : OpenSession(call, account.Player, request);
    }

    private static object Rename(Call call)
    {
        if (call.Values["id"] != call.PlayerId)
            throw KnownErrors.General.Unauthorized("Only your own name can be changed");

        call.Database.Execute("UPDATE players SET name = $1 WHERE number = $2", PlayerName.Check(call.Values["name"]), call.Player);
        return PlayerRecords.Read(call.Database, call.Balancing, call.PlayerId!);
    }

    private static SessionInfoDto OpenSession(Call call, long player, LoginRequest request)
    {
        var balancing = call.Library.Find(request.BalancingVersion).Name;
        return new SessionInfoDto
        {
            UserId = request.UserId,
            SessionToken = Session.Open(call.Database, player, balancing, call.Now),
            BalancingVersion = balancing,
        };
    }

    private static Account? Find(Connection database, string id) =>
        database.QueryFirst(
            "SELECT number, salt, hash FROM players WHERE id = $1",
            row => new Account(row.GetInt64(0), row.IsDBNull(2) ? null : new Secret((byte[])row[1], (byte[])row[2])), id);

    private static void Verify(Account account, string validation)
    {
        if (account.Secret?.Matches(validation) != true) throw WrongSecret();
    }

    private static string RequireValidation(string? validation) =>
        validation ?? throw KnownErrors.General.InvalidInput("The validation text is missing");

    private static NimbralException WrongSecret() => KnownErrors.General.Unauthorized("The validation text does not match");

    /// <param name="Secret">Null for house players, who never log in.</param>
    private sealed record Account(long Player, Secret? Secret);
}

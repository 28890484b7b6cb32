using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Nimbral.Common.Authentication;
using Nimbral.Common.Exceptions;
using Nimbral.Common.User;
using Paths = Nimbral.Common.Routes;

namespace Korvex.LocalServices.Players;

/// <summary>Guests, logins and names.</summary>
internal sealed class PlayerRoutes(RequestLog log) : IRoutes
{
    private const string NameAfterLoss = "Guest";

    public IEnumerable<Route> Routes =>
    [
        Route.Prepared("POST", Paths.User.Create, HashSecret, Create) with { IsOpen = true },
        Route.Prepared("POST", Paths.Authentication.Authenticate, CheckSecret, LogIn) with { IsOpen = true },
        new("POST", Paths.Authentication.AuthenticateWithoutValidation, Enter) { IsOpen = true, IsForDevelopers = true, Writes = true },
        new("GET", Paths.User.ReadOther, call => PlayerRecords.Read(call.Database, call.Balancing, call.Values["id"])),
        new("PUT", Paths.User.UpdateName, Rename) { Writes = true },
    ];

    private static Secret HashSecret(Call call)
    {
        var request = call.Body<CreateUserRequest>();
        PlayerName.Check(request.Name);
        return Secret.Of(Needed(request.Validation));
    }

    private static object Create(Call call, Secret secret)
    {
        var id = Accounts.NewId();
        var name = PlayerName.Check(call.Body<CreateUserRequest>().Name);
        Accounts.Create(call.Database, call.Balancing, id, name, secret, call.Now);
        return PlayerRecords.Read(call.Database, call.Balancing, id);
    }

    /// <summary>Refuses a wrong secret; one for an account that is not there is prepared for entering it.</summary>
    private static Secret? CheckSecret(Call call)
    {
        var request = call.Body<LoginRequest>();
        var validation = Needed(request.Validation);
        if (Find(call.Database, request.UserId!) is not { } account)
            return Accounts.IsOwnForm(request.UserId!) ? Secret.Of(validation) : throw Refused();

        Check(account, validation);
        return null;
    }

    private object LogIn(Call call, Secret? newSecret)
    {
        var request = call.Body<LoginRequest>();
        if (Find(call.Database, request.UserId!) is not { } account)
        {
            // The client never makes a second guest: without this a lost database would lock its player out for good.
            log.Info($"The player {request.UserId} was not known and begins anew");
            var player = Accounts.Create(call.Database, call.Balancing, request.UserId!, NameAfterLoss, newSecret!, call.Now);
            return Open(call, player, request);
        }

        // Another login may have entered the account since the secret was looked at.
        if (newSecret is not null) Check(account, request.Validation!);
        return Open(call, account.Player, request);
    }

    private static object Enter(Call call)
    {
        var request = call.Body<LoginRequest>();
        var account = Find(call.Database, request.UserId!) ?? throw KnownErrors.General.NotFound;
        return account.Secret is null ? throw Refused() : Open(call, account.Player, request);
    }

    private static object Rename(Call call)
    {
        if (call.Values["id"] != call.PlayerId)
            throw KnownErrors.General.Unauthorized("Only your own name can be changed");

        call.Database.Run("UPDATE players SET name = $1 WHERE number = $2", PlayerName.Check(call.Values["name"]), call.Player);
        return PlayerRecords.Read(call.Database, call.Balancing, call.PlayerId!);
    }

    private static SessionInfoDto Open(Call call, long player, LoginRequest request)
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
        database.One(
            "SELECT number, salt, hash FROM players WHERE id = $1",
            row => new Account(row.GetInt64(0), row.IsDBNull(2) ? null : new Secret((byte[])row[1], (byte[])row[2])), id);

    private static void Check(Account account, string validation)
    {
        if (account.Secret?.Fits(validation) != true) throw Refused();
    }

    private static string Needed(string? validation) =>
        validation ?? throw KnownErrors.General.InvalidInput("The validation text is missing");

    private static NimbralException Refused() => KnownErrors.General.Unauthorized("The validation text does not fit");

    /// <param name="Secret">Null for house players, who never log in.</param>
    private sealed record Account(long Player, Secret? Secret);
}

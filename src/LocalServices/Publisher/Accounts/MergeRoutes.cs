/*
 * Folds a device-only account into the account of the caller. Start identifies the shadow account
 * by its device credential, Merge lets the features carry over their data after setting a
 * savepoint, and the outcome is stored under a new task id. GetStatus reads that row later, so a
 * refused merge shows up there as "failed" and not as an error of the first request.
 */
using Korvex.LocalServices.Publisher.Storage;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>Merges a shadow account into the caller's. The merge is done at once; the task only keeps its outcome.</summary>
internal sealed class MergeRoutes(IReadOnlyList<IPublisherFeature> features, Quota quota)
{
    public IEnumerable<PublisherRoute> Routes =>
    [
        new("POST", "accounts/merge", Start),
        new("GET", "accounts/merge/status/{task}", GetStatus),
    ];

    /// <summary>
    /// The query also filters by account, so a task id that belongs to another account is answered
    /// as not found.
    /// </summary>
    private static object GetStatus(PublisherCall call) => new
    {
        status = call.Database.QueryFirst(
                "SELECT status FROM publisher_merges WHERE id = $1 AND account = $2", static row => row.GetString(0), call.Values["task"], call.Account)
            ?? throw PublisherException.NotFound("no-merge-task", "No such merge"),
    };

    private object Start(PublisherCall call)
    {
        var body = call.Body();
        if (body.Names.Any(static name => name is "code" or "xsts_token" or "token")) throw Credentials.ConsoleRejected;

        var source = Credentials.VerifyShadow(call.Database, body["shadow"]);
        // Merging an account into itself would end with its deletion, so that case counts as a
        // success without any work.
        var isMerged = source == call.Account || Merge(call.Database, source, call.Account);
        var task = Guid.NewGuid();
        call.Database.Execute("INSERT INTO publisher_merges (id, account, status) VALUES ($1, $2, $3)", task, call.Account, isMerged ? "success" : "failed");
        return new { task_id = task };
    }

    private bool Merge(Connection database, long source, long target)
    {
        // An upgraded account has a login of its own, which the merge would destroy.
        if (database.QueryLong("SELECT email IS NOT NULL FROM publisher_accounts WHERE number = $1", source) == 1) return false;

        database.Execute("SAVEPOINT merge");
        // The quota comes last because it must see the target with the combined data. The first
        // feature that returns false stops the rest, and the rollback then undoes what earlier
        // ones wrote.
        var isMerged = features.All(feature => feature.Merge(database, source, target)) && !quota.IsExceeded(database, target);
        if (isMerged) database.Execute("DELETE FROM publisher_accounts WHERE number = $1", source);
        else database.Execute("ROLLBACK TO merge");
        return isMerged;
    }
}

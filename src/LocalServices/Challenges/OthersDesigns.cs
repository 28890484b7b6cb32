/*
 * Reads designs together with their author's name, rating and level, in the form shown to other
 * players. The query text and the row reader belong together: the reader takes columns by
 * position, so a change to the select list must be made in both. The query has no WHERE clause of
 * its own; BestOf appends the run filter, the order and the limit.
 */
using Korvex.LocalServices.Balancing;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;

namespace Korvex.LocalServices.Challenges;

/// <summary>Reads designs as other players see them, with their authors.</summary>
internal static class OthersDesigns
{
    /// <summary>Expects the id of the progression item as parameter $2.</summary>
    public const string Query = """
        SELECT players.id, name, players.rating, picture, client_data, designs.rating, IFNULL(level, 0) FROM designs
        JOIN players ON players.number = player
        LEFT JOIN (SELECT player AS owner, level FROM items WHERE item = $2) ON owner = player
        """;

    /// <summary>Best first.</summary>
    public static List<ChallengeSubmissionDto> BestOf(Call call, Run run, int count) => call.Database.Query(
        $"{Query} WHERE run = $1 ORDER BY designs.rating DESC, designs.number LIMIT $3",
        row => Read(row, run, call.BaseAddress), run.Id, call.Balancing.Progression.Id.Guid, count);

    /// <summary>
    /// Expects a row in the column order of Query. Event and challenge are taken from the run
    /// argument and not from the row, so the row must belong to that run.
    /// </summary>
    public static ChallengeSubmissionDto Read(SqliteDataReader row, Run run, string baseAddress) => new()
    {
        UserId = UserId.Of(row.GetString(0)),
        UserName = row.GetString(1),
        UserRating = row.GetInt32(2),
        EventId = new ScheduleEventId(run.Id),
        ChallengeId = ResourceRef<ChallengeResource>.Of(run.Challenge),
        Screenshot = PictureAddress.Of(baseAddress, row.GetString(3)),
        ClientData = row.IsDBNull(4) ? null : (byte[])row[4],
        FinalRating = row.GetInt32(5),
        UserLevel = row.GetInt32(6),
    };
}

/*
 * Represents a row of the runs table, with lookups that throw "not found" instead of returning
 * null, and the conversion to the event that clients receive. The time fields are expected in
 * ascending order, from preview to postview.
 */
using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.LocalServices.Challenges;

/// <summary>One run of a challenge. The times are Unix milliseconds and say when each phase begins.</summary>
internal sealed record Run(
    int Id, string Name, Guid Challenge, long Preview, long Submission, long Voting, long End, long Postview, bool IsArchived)
{
    /// <summary>
    /// Read takes these by position, so both must change together. ListViewable also selects them
    /// from its own subquery, which has to supply each of these names.
    /// </summary>
    public const string Columns = "id, name, challenge, preview, submission, voting, finish, postview, archived";

    public static Run Read(SqliteDataReader row) => new(
        row.GetInt32(0), row.GetString(1), Guid.Parse(row.GetString(2)), row.GetInt64(3), row.GetInt64(4), row.GetInt64(5),
        row.GetInt64(6), row.GetInt64(7), row.GetBoolean(8));

    public static Run Find(Connection database, int id) =>
        database.QueryFirst($"SELECT {Columns} FROM runs WHERE id = $1", Read, id) ?? throw KnownErrors.General.NotFound;

    /// <summary>Throws "not found" unless the run exists and belongs to that challenge.</summary>
    public static Run Find(Connection database, int id, Guid challenge) =>
        Find(database, id) is var run && run.Challenge == challenge ? run : throw KnownErrors.General.NotFound;

    /// <summary>
    /// The start date is the opening of submissions, not the preview. With a period of one hour and
    /// submissions from 12:00, the phases begin at 12:00 and 13:00 and the end date is 14:00.
    /// ScheduleRoutes.Validate expects the same two phases and single resource when an event is
    /// sent back.
    /// </summary>
    public ScheduleEventDto ToEvent() => new()
    {
        Id = Id,
        Name = Name,
        Archived = IsArchived,
        StartDate = Submission,
        EndDate = End,
        PreviewDate = Preview,
        PostviewDate = Postview,
        Phases = new PhaseCollectionDto { Phases = [Submission, Voting] },
        Resources = new ScheduleResourceCollectionDto
        {
            Resources = [new BalancingScheduleResourceDto { ResourceRef = ResourceRef<AbstractResource>.Of(Challenge) }],
        },
    };
}

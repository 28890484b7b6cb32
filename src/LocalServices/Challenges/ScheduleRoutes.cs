/*
 * Answers which runs a client may see, and lets developers list, create and change runs. Create
 * and Update share one path: Validate turns the request into a Run without an id, the caller sets
 * the id, and Store writes the row, invalidates the calendar and returns the event. The list for
 * players is filtered almost wholly in SQL.
 */
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;
using Paths = Nimbral.Common.Routes;

namespace Korvex.LocalServices.Challenges;

/// <summary>Lists the scheduled runs; developers can also create and update them.</summary>
internal sealed class ScheduleRoutes(Calendar calendar) : IRoutes
{
    private const int EnteredRunsPerChallenge = 3;
    /// <summary>
    /// Counted from the run's finish: 7 * 86,400,000 = 604,800,000 ms. It can only lengthen the
    /// visible time, since the query takes the later of this and the run's postview.
    /// </summary>
    private const long EnteredRunLifetimeMilliseconds = 7 * TimeSpan.MillisecondsPerDay;

    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.Scheduling.ListViewable, ListViewable),
        new("GET", Paths.Scheduling.List, ListAll) { DeveloperOnly = true },
        new("POST", Paths.Scheduling.Create, Create) { DeveloperOnly = true, Writes = true },
        new("PUT", Paths.Scheduling.Update, Update) { DeveloperOnly = true, Writes = true },
    ];

    /// <summary>
    /// Of a track's finished runs each challenge lists only those that the player entered last, or else its latest: the client sorts
    /// them by time, so the fastest track would bury the player's results. An entered run is listed for a week, and for as long as
    /// its rating has not been requested, since the client asks only for the ratings of listed runs.
    /// </summary>
    private static object ListViewable(Call call)
    {
        // Parameters: $1 and $2 are the requested window, $3 is now, $4 the player, $5 the
        // lifetime of entered runs. Positions are given per challenge, separately for finished and
        // unfinished runs, with entered runs first. If a challenge has five finished runs and two
        // were entered, those two are listed; the next has position 3 and, not being entered,
        // exceeds its limit of 1. If none was entered, just the latest is listed. Runs without a
        // track are exempt from these limits.
        var runs = call.Database.Query(
            $"""
            WITH own AS (
                SELECT run, state FROM designs WHERE player = $4
            ), visible AS (
                SELECT id, track, name, challenge, preview, submission, voting, finish, archived, run IS NOT NULL AS entered, state,
                    IIF(run IS NULL, postview, MAX(postview, finish + $5)) AS postview
                FROM runs LEFT JOIN own ON run = id
            ), ranked AS (
                SELECT *, ROW_NUMBER() OVER (PARTITION BY challenge, finish <= $3 ORDER BY entered DESC, finish DESC) AS position
                FROM visible
                WHERE (preview <= $2 AND postview >= $1 AND postview > $3 AND archived = 0) OR state = {(int)SubmissionState.Submitted}
            )
            SELECT {Run.Columns} FROM ranked
            WHERE finish > $3 OR track IS NULL OR position <= IIF(entered, {EnteredRunsPerChallenge}, 1) OR state = {(int)SubmissionState.Submitted}
            ORDER BY entered DESC, submission, id
            """,
            Run.Read, Time(call, "startTime"), Time(call, "endTime"), call.Now, call.Player, EnteredRunLifetimeMilliseconds);
        // Leaves out runs whose challenge does not exist in the balancing that this call uses.
        return ToResponse(runs.Where(run => call.Balancing.Find<ChallengeResource>(run.Challenge) is not null));
    }

    private static ListEventsResponse ListAll(Call call) =>
        ToResponse(call.Database.Query($"SELECT {Run.Columns} FROM runs ORDER BY id", Run.Read));

    private object Create(Call call)
    {
        var requested = call.Body<CreateEventRequest>().EventDto;
        var run = Validate(call, requested);
        // The row is inserted with placeholder values to obtain an id; Store then fills it with
        // the same statement that Update uses. Validation comes first, so a rejected request
        // leaves no placeholder behind.
        var id = call.Database.QueryLong(
            "INSERT INTO runs (name, challenge, preview, submission, voting, finish, postview) VALUES ('', '', 0, 0, 0, 0, 0) RETURNING id");
        return Store(call.Database, run with { Id = (int)id });
    }

    private object Update(Call call)
    {
        var requested = call.Body<UpdateEventRequest>().EventDto;
        var run = Validate(call, requested);
        // Called for its "not found" error: the UPDATE in Store would change no row for an unknown
        // id, and the client would still get an event back. Validate has already rejected a null
        // request.
        Run.Find(call.Database, requested!.Id);
        return Store(call.Database, run with { Id = requested.Id });
    }

    private ScheduleEventDto Store(Connection database, Run run)
    {
        database.Execute(
            """
            UPDATE runs SET name = $2, challenge = $3, preview = $4, submission = $5, voting = $6, finish = $7, postview = $8, archived = $9,
                edited = 1
            WHERE id = $1
            """,
            run.Id, run.Name, run.Challenge, run.Preview, run.Submission, run.Voting, run.End, run.Postview, run.IsArchived);
        // Comes after the UPDATE, so that the calendar is not invalidated while the row still has
        // its old values.
        calendar.Invalidate();
        return run.ToEvent();
    }

    private static Run Validate(Call call, ScheduleEventDto? requested)
    {
        // The patterns also fail on null at any level, so a missing event, phase list or resource
        // gives this same error. After this check the request is known to be non-null.
        if (requested?.Phases?.Phases is not [var submission, var voting]
            || requested.Resources?.Resources is not [BalancingScheduleResourceDto { ResourceRef: var challenge }])
            throw KnownErrors.General.InvalidInput("A run has two phases and one challenge");

        call.Balancing.Get<ChallengeResource>(challenge.Guid);
        // Equal times are allowed, so a phase may have zero length. The id 0 in the result is
        // replaced by the caller.
        var isOrdered = requested.PreviewDate <= submission && submission <= voting && voting <= requested.EndDate && requested.EndDate <= requested.PostviewDate;
        return isOrdered
            ? new Run(0, requested.Name, challenge.Guid, requested.PreviewDate, submission, voting, requested.EndDate, requested.PostviewDate, requested.Archived)
            : throw KnownErrors.General.InvalidInput("The dates are out of order");
    }

    private static ListEventsResponse ToResponse(IEnumerable<Run> runs) => new() { Events = [.. runs.Select(run => run.ToEvent())] };

    /// <summary>
    /// Reads a query parameter given as a Windows file time, which counts steps of 100 ns since
    /// 1601. A missing parameter is parsed as empty text and so fails like any malformed number;
    /// values out of range end in the same error.
    /// </summary>
    private static DateTimeOffset Time(Call call, string name)
    {
        try
        {
            return DateTimeOffset.FromFileTime(long.Parse(call.Query(name) ?? ""));
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            throw KnownErrors.General.InvalidInput($"'{name}' is not a valid time");
        }
    }
}

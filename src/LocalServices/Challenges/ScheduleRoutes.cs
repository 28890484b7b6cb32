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

/// <summary>The schedule of runs; developers also write it.</summary>
internal sealed class ScheduleRoutes(Calendar calendar) : IRoutes
{
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.Scheduling.ListViewable, ListViewable),
        new("GET", Paths.Scheduling.List, ListAll) { IsForDevelopers = true },
        new("POST", Paths.Scheduling.Create, Create) { IsForDevelopers = true, Writes = true },
        new("PUT", Paths.Scheduling.Update, Update) { IsForDevelopers = true, Writes = true },
    ];

    private static object ListViewable(Call call)
    {
        // A run with an own design that its author has not seen rated stays, however old: nothing else makes the client ask.
        var runs = call.Database.All(
            $"""
            SELECT {Run.Columns} FROM runs
            WHERE (preview <= $2 AND postview >= $1 AND postview > $3 AND archived = 0)
                OR id IN (SELECT run FROM designs WHERE player = $4 AND state = {(int)SubmissionState.Submitted})
            ORDER BY submission, id
            """,
            Run.Read, Time(call, "startTime"), Time(call, "endTime"), call.Now, call.Player);
        return Answer(runs.Where(run => call.Balancing.Find<ChallengeResource>(run.Challenge) is not null));
    }

    private static ListEventsResponse ListAll(Call call) =>
        Answer(call.Database.All($"SELECT {Run.Columns} FROM runs ORDER BY id", Run.Read));

    private object Create(Call call)
    {
        var wanted = call.Body<CreateEventRequest>().EventDto;
        var run = Check(call, wanted);
        var id = call.Database.Number(
            "INSERT INTO runs (name, challenge, preview, submission, voting, finish, postview) VALUES ('', '', 0, 0, 0, 0, 0) RETURNING id");
        return Store(call.Database, run with { Id = (int)id });
    }

    private object Update(Call call)
    {
        var wanted = call.Body<UpdateEventRequest>().EventDto;
        var run = Check(call, wanted);
        Run.Find(call.Database, wanted!.Id);
        return Store(call.Database, run with { Id = wanted.Id });
    }

    private ScheduleEventDto Store(Connection database, Run run)
    {
        database.Run(
            """
            UPDATE runs SET name = $2, challenge = $3, preview = $4, submission = $5, voting = $6, finish = $7, postview = $8, archived = $9
            WHERE id = $1
            """,
            run.Id, run.Name, run.Challenge, run.Preview, run.Submission, run.Voting, run.End, run.Postview, run.IsArchived);
        calendar.Invalidate();
        return run.ToEvent();
    }

    private static Run Check(Call call, ScheduleEventDto? wanted)
    {
        if (wanted?.Phases?.Phases is not [var submission, var voting]
            || wanted.Resources?.Resources is not [BalancingScheduleResourceDto { ResourceRef: var challenge }])
            throw KnownErrors.General.InvalidInput("A run has two phases and one challenge");

        call.Balancing.Get<ChallengeResource>(challenge.Guid);
        var isOrdered = wanted.PreviewDate <= submission && submission <= voting && voting <= wanted.EndDate && wanted.EndDate <= wanted.PostviewDate;
        return isOrdered
            ? new Run(0, wanted.Name, challenge.Guid, wanted.PreviewDate, submission, voting, wanted.EndDate, wanted.PostviewDate, wanted.Archived)
            : throw KnownErrors.General.InvalidInput("The dates are out of order");
    }

    private static ListEventsResponse Answer(IEnumerable<Run> runs) => new() { Events = [.. runs.Select(run => run.ToEvent())] };

    private static DateTimeOffset Time(Call call, string name)
    {
        try
        {
            return DateTimeOffset.FromFileTime(long.Parse(call.Query(name) ?? ""));
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            throw KnownErrors.General.InvalidInput($"'{name}' is no time");
        }
    }
}

using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Http;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Cheat;
using Vantor.Common.Challenge.Model;
using Paths = Vantor.Common.Routes.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>Lets developers insert their own designs, bypassing the submission rules.</summary>
internal sealed class DebugDesignRoutes : IRoutes
{
    public IEnumerable<Route> Routes =>
    [
        new("PUT", Paths.CheatPut, Put) { DeveloperOnly = true, Writes = true, MaxBodyBytes = SubmissionRoutes.MaxDesignBytes },
    ];

    private static object Put(Call call)
    {
        if (call.Values["userId"] != call.PlayerId)
            throw KnownErrors.General.Unauthorized("You can only insert your own designs");

        var request = call.Body<ChallengeDebugPutSubmissionRequest>();
        var run = Run.Find(call.Database, call.Number("eventId"), call.Id("challengeId"));
        var picture = Guid.NewGuid().ToString("N");
        call.Database.Execute("INSERT INTO pictures (id, data) VALUES ($1, $2)", picture, request.Screenshot ?? []);
        call.Database.Execute(
            """
            INSERT INTO designs (run, player, picture, quality, submitted, shown, votes_for, votes_against, rating, state)
            VALUES ($1, $2, $3, 0.5, $4, IFNULL($5, 0), IFNULL($6, 0), IFNULL($7, 0), IFNULL($8, 0), IFNULL($9, 0))
            ON CONFLICT (run, player) DO UPDATE SET picture = $3, shown = IFNULL($5, shown), votes_for = IFNULL($6, votes_for),
                votes_against = IFNULL($7, votes_against), rating = IFNULL($8, rating), state = IFNULL($9, state)
            """,
            run.Id, call.Player, picture, call.Now, request.TimesSeen, request.VotesFor, request.VotesAgainst, request.FinalRating,
            (int?)request.State);
        return call.Database.QueryFirst(
            """
            SELECT name, shown, votes_for, votes_against, designs.rating, state FROM designs JOIN players ON players.number = player
            WHERE run = $1 AND player = $2
            """,
            row => new ChallengeDebugSubmissionDto
            {
                UserId = UserId.Of(call.PlayerId!),
                EventId = new ScheduleEventId(run.Id),
                ChallengeId = ResourceRef<ChallengeResource>.Of(run.Challenge),
                UserName = row.GetString(0),
                ScreenshotUri = PictureAddress.Of(call.BaseAddress, picture),
                TimesSeen = row.GetInt32(1),
                VotesFor = row.GetInt32(2),
                VotesAgainst = row.GetInt32(3),
                FinalRating = row.GetInt32(4),
                State = (SubmissionState)row.GetInt32(5),
            },
            run.Id, call.Player)!;
    }
}

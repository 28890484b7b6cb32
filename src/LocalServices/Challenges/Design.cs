using Korvex.LocalServices.Balancing;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;

namespace Korvex.LocalServices.Challenges;

/// <summary>A design submitted by the requesting player.</summary>
/// <param name="Message">Id of the inbox message with the result; null until it is sent.</param>
internal sealed record Design(
    long Number, int Run, Guid Challenge, string Picture, byte[]? ClientData, int Rating, int RatingBefore, SubmissionState State, string? Message)
{
    private const string Query = """
        SELECT number, run, challenge, picture, client_data, rating, rating_before, state, message
        FROM (SELECT designs.*, runs.challenge, runs.postview FROM designs JOIN runs ON runs.id = run WHERE player = $1)
        """;

    /// <summary>The player's design in the run, or null.</summary>
    public static Design? Find(Call call, Run run) => call.Database.QueryFirst($"{Query} WHERE run = $2", Read, call.Player, run.Id);

    /// <summary>The player's design in the run named by the route parameters.</summary>
    public static Design Find(Call call) =>
        Find(call, Challenges.Run.Find(call.Database, call.Number("eventId"), call.Id("challengeId"))) ?? throw KnownErrors.General.NotFound;

    /// <summary>The designs to list: the run is still visible, the result is unseen, or its inbox message is not deleted.</summary>
    public static List<Design> All(Call call) => call.Database.Query(
        $"""
        {Query} WHERE postview > $2 OR state = {(int)SubmissionState.Submitted} OR message IN (SELECT id FROM messages WHERE player = $1 AND deleted = 0)
        ORDER BY number
        """,
        Read, call.Player, call.Now);

    public ChallengePersonalSubmissionDto ToRecord(string baseAddress) => new()
    {
        EventId = new ScheduleEventId(Run),
        ChallengeId = ResourceRef<ChallengeResource>.Of(Challenge),
        Screenshot = PictureAddress.Of(baseAddress, Picture),
        ClientData = ClientData,
        FinalRating = State == SubmissionState.Submitted ? 0 : Rating,
        UserRatingBefore = RatingBefore,
        SubmissionState = State,
    };

    private static Design Read(SqliteDataReader row) => new(
        row.GetInt64(0), row.GetInt32(1), Guid.Parse(row.GetString(2)), row.GetString(3), row.IsDBNull(4) ? null : (byte[])row[4],
        row.GetInt32(5), row.GetInt32(6), (SubmissionState)row.GetInt32(7), row.IsDBNull(8) ? null : row.GetString(8));
}

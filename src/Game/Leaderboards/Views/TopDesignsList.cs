/*
 * Turns the flat list of top designs into rows grouped by schedule event. The base class calls
 * CreateRows from Populate when no update is running; it cuts the entries into runs and hands each
 * to ProcessSubmissionsGroup, which appends the rows and may put the player's own design over one
 * of them. The model itself is not changed by this.
 */
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;

/// <summary>The best designs of the recent challenges. The player's own design replaces the first row whose rating it reaches.</summary>
public sealed class TopDesignsList : LeaderboardListBase<TopDesignsEntryConfig>
{
    private ChallengesDataReader _challenges = null!;

    public override void Initialize(IRoutingService routingService)
    {
        // Must come before the base call, which can populate the list at once and so reach
        // CreateRows.
        _challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        base.Initialize(routingService);
    }

    public override string SelectTemplate(TopDesignsEntryConfig item) =>
        SelectTemplateFor((item.OverrideLoggedInUserData ?? Leaderboards.GetEntry<TopDesignsLeaderboardEntryData>(item.LeaderboardEntryId)).UserId);

    protected override List<TopDesignsEntryConfig> CreateRows()
    {
        List<TopDesignsEntryConfig> rows = [];
        List<TopDesignsLeaderboardEntryData> run = [];
        foreach (var entry in Leaderboards.GetEntries<TopDesignsLeaderboardEntryData>())
        {
            // Compares neighbours only, so entries of one event must be adjacent or they would
            // form several groups.
            if (run.Count > 0 && run[0].ScheduleEventId != entry.ScheduleEventId)
            {
                ProcessSubmissionsGroup(run, rows);
                run.Clear();
            }

            run.Add(entry);
        }

        // The last run has no following entry to close it.
        if (run.Count > 0) ProcessSubmissionsGroup(run, rows);
        return rows;
    }

    private void ProcessSubmissionsGroup(List<TopDesignsLeaderboardEntryData> run, List<TopDesignsEntryConfig> rows)
    {
        // Turns a position in the run into a row index: with 10 rows already present, position 2
        // is row 12.
        var first = rows.Count;
        rows.AddRange(run.Select((entry, index) => new TopDesignsEntryConfig(null, entry.Id, OnEntrySelected) { StartsGroup = index == 0 }));

        var userId = Users.GetLoggedInUserId() ?? "";
        if (_challenges.GetUserSubmissionForChallenge(run[0].ScheduleEventId) is not { } submission) return;
        // The player is already ranked in this group and must not appear twice.
        if (run.Exists(entry => entry.UserId == userId)) return;

        var rating = RatingUtils.ConvertStarRating(submission.FinalRating);
        // A tie counts as reached: against ratings 5, 4 and 3, a rating of 4 takes position 1. A
        // rating below all of them gives -1 and leaves the group unchanged.
        var position = run.FindIndex(entry => rating >= entry.Rating);
        if (position < 0) return;

        var avatar = Users.GetCurrentUserMetaData()?.WithSubmissionsMetaData?.Avatar ?? "";
        var own = new TopDesignsLeaderboardEntryData(
            run[position].ScheduleEventId, userId, Users.GetLoggedInUserName(), avatar, run[position].ChallengeId, submission.ScreenshotLocation, -1, rating);
        // The copy keeps StartsGroup, so a replaced first row still carries the heading.
        rows[first + position] = rows[first + position] with { OverrideLoggedInUserData = own };
    }
}

/*
 * Holds the path templates of the game's API and the methods that turn them into request paths. A
 * template keeps its variable segments in braces; the builders replace these by name through With,
 * then append a query where one is needed and turn the result back into text with Build. Under
 * Challenge, the paths with both an event and a challenge go through the private Run, while
 * BuildPaging adds the start rank to leaderboard paths. Nothing here keeps state, so the builders
 * can be called in any order. A placeholder renamed in a template must also be renamed in the
 * builder that fills it.
 */
using Nimbral.Common;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;

namespace Vantor.Common;

/// <summary>The paths of the game's own API, relative to the same base address as those of the platform.</summary>
public static class Routes
{
    /// <summary>
    /// Submitting a design, voting and ratings. Served by <c>SubmissionRoutes</c>, <c>VotingRoutes</c> and <c>ResultRoutes</c>.
    /// </summary>
    public static class Challenge
    {
        /// <summary>
        /// Names a query parameter, not a path segment; BuildPickEventToVote adds it only when
        /// there is a previous challenge.
        /// </summary>
        public const string PreviousChallengeParam = "previousChallenge";
        public const string SubmitEntry = "challenge/{eventId}/{challengeId}";
        public const string PickEventToVote = "challenge/pick";
        public const string VoteOptions = "challenge/{eventId}/{challengeId}/options";
        /// <summary>
        /// Has no event segment, unlike its neighbours, because the event is optional for a vote
        /// and travels in the query instead.
        /// </summary>
        public const string Vote = "challenge/{challengeId}/vote";
        public const string Rate = "challenge/{eventId}/{challengeId}/rate";
        public const string DebugRate = "challenge/{eventId}/{challengeId}/debug/rate";
        public const string Claim = "challenge/{eventId}/{challengeId}/claim";
        public const string UserSubmissions = "challenge/me";
        /// <summary>
        /// The same text as SubmitEntry, so the path alone cannot tell the two requests apart;
        /// something else, such as the HTTP method, has to.
        /// </summary>
        public const string TopSubmissions = "challenge/{eventId}/{challengeId}";
        public const string CheatPut = "challenge/cheat/{eventId}/{challengeId}/{userId}";
        public const string CheatListSubmissions = "challenge/cheat/{eventId}/{challengeId}";
        /// <summary>
        /// The same text as CheatListSubmissions, so here too the path does not show which of the
        /// two is meant.
        /// </summary>
        public const string CheatDeleteEvent = "challenge/cheat/{eventId}/{challengeId}";

        public static string BuildSubmitEntry(INimbralParam eventId, INimbralParam challengeId) =>
            Run(SubmitEntry, eventId, challengeId);

        public static string BuildTop(INimbralParam eventId, INimbralParam challengeId) =>
            Run(TopSubmissions, eventId, challengeId);

        public static string BuildVoteOptions(INimbralParam eventId, INimbralParam challengeId) =>
            Run(VoteOptions, eventId, challengeId);

        public static string BuildRate(INimbralParam eventId, INimbralParam challengeId) =>
            Run(Rate, eventId, challengeId);

        public static string BuildClaim(INimbralParam eventId, INimbralParam challengeId) =>
            Run(Claim, eventId, challengeId);

        /// <summary>
        /// The rating goes into the query and is not checked for its range here. For ids that read
        /// 7 and 12 the path part is challenge/7/12/debug/rate.
        /// </summary>
        public static string BuildDebugRate(INimbralParam eventId, INimbralParam challengeId, int rating) =>
            Run(DebugRate, eventId, challengeId).WithQueryParam("rating", rating).Build();

        /// <summary>
        /// Run fills the first two placeholders and leaves {userId} in the text, so the last
        /// replacement is needed to complete the path.
        /// </summary>
        public static string BuildDebugPut(INimbralParam eventId, INimbralParam challengeId, string userId) =>
            Run(CheatPut, eventId, challengeId).With("{userId}", userId);

        public static string BuildDebugEventSubmissions(INimbralParam eventId, INimbralParam challengeId) =>
            Run(CheatListSubmissions, eventId, challengeId);

        public static string BuildDebugEventDelete(INimbralParam eventId, INimbralParam challengeId) =>
            Run(CheatDeleteEvent, eventId, challengeId);

        /// <param name="challengeId">The challenge voted on last; null when there is none.</param>
        public static string BuildPickEventToVote(INimbralParam? challengeId) => challengeId is null
            ? PickEventToVote
            : PickEventToVote.WithQueryParam(PreviousChallengeParam, challengeId).Build();

        /// <param name="eventId">Null when the vote belongs to no run.</param>
        public static string BuildVote(INimbralParam? eventId, INimbralParam challengeId)
        {
            var route = Vote.With("{challengeId}", challengeId);
            // Without an event the filled path is already complete, so the query builder is
            // skipped and no empty eventId is sent.
            return eventId is null ? route : route.WithQueryParam("eventId", eventId).Build();
        }

        /// <summary>
        /// Finds the placeholders by their exact names, so it suits templates that contain both.
        /// For ids that read 7 and 12, Claim becomes challenge/7/12/claim.
        /// </summary>
        private static string Run(string route, INimbralParam eventId, INimbralParam challengeId) =>
            route.With("{eventId}", eventId).With("{challengeId}", challengeId);
    }

    /// <summary>The best players and designs. Served by <c>LeaderboardRoutes</c>.</summary>
    public static class VantorLeaderboard
    {
        public const string UserAllstar = "vantor/leaderboard/user/allstar";
        public const string UserValue = "vantor/leaderboard/user/value";
        public const string FindChallenge = "vantor/leaderboard/challenge/{eventId}/{challengeId}";
        public const string RecentChallenges = "vantor/leaderboard/challenge";
        public const string DebugSetRatingScore = "vantor/leaderboard/rating";
        public const string DebugSetValueScore = "vantor/leaderboard/value";
        public const string DebugUnrankUser = "vantor/leaderboard/unrank/{userId}";
        public const string DebugUnrankChallenge = "vantor/leaderboard/challenge/unrank/{eventId}/{challengeId}/{userId}";
        public const string DebugUserLeaderboard = "vantor/leaderboard/user/debug/{leaderboardId}";

        /// <summary>Adds the start rank to the path, except for the first page.</summary>
        public static string BuildPaging(string path, int startRank) =>
            startRank < 1 ? path : path.WithQueryParam("startRank", startRank).Build();

        /// <summary>
        /// A start rank of 0 or less gives the bare path, while 51 adds startRank with the value
        /// 51.
        /// </summary>
        public static string BuildUserAllstar(int startRank) => BuildPaging(UserAllstar, startRank);

        public static string BuildUserValue(int startRank) => BuildPaging(UserValue, startRank);

        public static string BuildRecentChallenges(int startRank) => BuildPaging(RecentChallenges, startRank);

        /// <summary>
        /// Both ids are filled in before paging, because BuildPaging returns the finished text,
        /// with any query behind the path.
        /// </summary>
        public static string BuildChallenge(
            ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeResourceRef, int startRank) =>
            BuildPaging(
                FindChallenge.With("{eventId}", eventId).With("{challengeId}", challengeResourceRef), startRank);

        public static string BuildUnrankUser(UserId userId) => DebugUnrankUser.With("{userId}", userId);

        /// <summary>
        /// Each replacement looks for its own placeholder, so the chain has to cover all three
        /// segments, but not in a fixed order.
        /// </summary>
        public static string BuildUnrankChallenge(
            ScheduleEventId eventId, ResourceRef<ChallengeResource> challengeResourceRef, UserId userId) =>
            DebugUnrankChallenge.With("{eventId}", eventId)
                .With("{challengeId}", challengeResourceRef)
                .With("{userId}", userId);

        /// <summary>
        /// Adds startRank without the test that BuildPaging makes, so a first page with rank 0 also
        /// passes the parameter on.
        /// </summary>
        public static string BuildDebugUserLeaderboard(string leaderboardId, int startRank) =>
            DebugUserLeaderboard.With("{leaderboardId}", leaderboardId).WithQueryParam("startRank", startRank).Build();
    }
}

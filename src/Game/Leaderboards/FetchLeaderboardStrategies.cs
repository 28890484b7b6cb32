/*
 * Each strategy requests page 0 of one ranking, turns its ranked items into entry data and adds
 * them to the model through the writer. LeaderboardsService flushes the model first and then
 * starts the strategies together, so they draw ids from one counter and the ids of one leaderboard
 * may have gaps. A failed request faults the task of FetchAsync, which the service reports as a
 * failed update.
 */
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Leaderboard;

namespace Korvex.Vantor.Meta.Leaderboards.Services.LeaderboardStrategies;

/// <summary>Fetches the first page of one leaderboard into the model.</summary>
public interface IFetchLeaderboardStrategy
{
    Task FetchAsync();
}

/// <summary>Fetches the best designs of the recent challenges.</summary>
public sealed class FetchTopDesignsLeaderboard(IVantorLeaderboardApiAsync api, LeaderboardsDataWriter writer) : IFetchLeaderboardStrategy
{
    public async Task FetchAsync()
    {
        var page = await api.RecentChallenges(0);
        foreach (var ranked in page.Entries ?? [])
        {
            // An item without a payload still becomes a row, with its rank, entity id and score
            // but default values for the rest.
            var design = ranked.LeaderboardEntry ?? new();
            // Entries must be added in page order: the model keeps insertion order, and
            // TopDesignsList groups neighbouring entries by their schedule event.
            writer.AddEntry(new TopDesignsLeaderboardEntryData(
                new LeaderboardEntryId(writer.CommitAndGetNextEntryId()), new ScheduleEventId(design.EventId), ranked.EntityId,
                design.UserLeaderboardEntry?.UserName, design.UserLeaderboardEntry?.UserAvatar, design.ChallengeId, design.Diorama,
                ranked.Rank, RatingUtils.ConvertStarRating(ranked.Score)));
        }
    }
}

/// <summary>Fetches the players whose designs are worth the most.</summary>
public sealed class FetchTotalCreationValuesLeaderboard(IVantorLeaderboardApiAsync api, LeaderboardsDataWriter writer) : IFetchLeaderboardStrategy
{
    public async Task FetchAsync()
    {
        var page = await api.UserValue(0);
        foreach (var ranked in page.Entries ?? [])
        {
            var user = ranked.LeaderboardEntry ?? new();
            // The score is stored as it comes, because here it is the creation value itself and
            // not a rating to convert.
            writer.AddEntry(new TotalCreationValueLeaderboardEntryData(
                new LeaderboardEntryId(writer.CommitAndGetNextEntryId()), ranked.EntityId, user.UserName, user.UserAvatar, user.UserLevel,
                user.UserRating, ranked.Rank, ranked.Score));
        }
    }
}

/// <summary>Fetches the players with the best all-time rating.</summary>
public sealed class FetchTotalPlayerStarRatingLeaderboard(IVantorLeaderboardApiAsync api, LeaderboardsDataWriter writer) : IFetchLeaderboardStrategy
{
    public async Task FetchAsync()
    {
        var page = await api.UserAllstar(0);
        foreach (var ranked in page.Entries ?? [])
        {
            var user = ranked.LeaderboardEntry ?? new();
            // This score is a rating, so it is cast to int and passed through ConvertStarRating
            // like that of the top designs.
            writer.AddEntry(new PlayerStarRatingLeaderboardEntryData(
                new LeaderboardEntryId(writer.CommitAndGetNextEntryId()), ranked.EntityId, user.UserName, user.UserAvatar, user.UserLevel,
                ranked.Rank, RatingUtils.ConvertStarRating((int)ranked.Score)));
        }
    }
}

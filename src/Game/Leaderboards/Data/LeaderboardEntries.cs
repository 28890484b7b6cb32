using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Meta.Leaderboards.Data.EntryData;

/// <summary>The members shared by the entries of all leaderboards.</summary>
public interface ILeaderboardEntryData
{
    LeaderboardEntryId Id { get; }

    string UserId { get; }

    string? UserName { get; }

    string? UserAvatar { get; }
}

/// <summary>One of the best designs of a recent challenge.</summary>
/// <param name="ChallengeId">The challenge's GUID as a string.</param>
/// <param name="Diorama">The URL of the design's image.</param>
/// <param name="Rating">In stars.</param>
public readonly record struct TopDesignsLeaderboardEntryData(
    LeaderboardEntryId Id,
    ScheduleEventId ScheduleEventId,
    string UserId,
    string? UserName,
    string? UserAvatar,
    string? ChallengeId,
    string? Diorama,
    int Rank,
    float Rating) : ILeaderboardEntryData
{
    /// <summary>For a row that is not stored in the model.</summary>
    public TopDesignsLeaderboardEntryData(
        ScheduleEventId scheduleEventId, string userId, string? userName, string? userAvatar, string? challengeId, string? diorama, int rank, float rating)
        : this(default, scheduleEventId, userId, userName, userAvatar, challengeId, diorama, rank, rating)
    {
    }
}

/// <summary>A player, ranked by the value of everything they have submitted.</summary>
/// <param name="UserRating">In hundredths of a star.</param>
public readonly record struct TotalCreationValueLeaderboardEntryData(
    LeaderboardEntryId Id,
    string UserId,
    string? UserName,
    string? UserAvatar,
    int UserLevel,
    float UserRating,
    int Rank,
    int CreationValue) : ILeaderboardEntryData
{
    public TotalCreationValueLeaderboardEntryData(
        LeaderboardEntryId id, string userId, string? userName, string? userAvatar, int userLevel, float userRating, int rank, double creationValue)
        : this(id, userId, userName, userAvatar, userLevel, userRating, rank, (int)creationValue)
    {
    }
}

/// <summary>A player, ranked by their all-time rating.</summary>
/// <param name="Rating">In stars.</param>
public readonly record struct PlayerStarRatingLeaderboardEntryData(
    LeaderboardEntryId Id,
    string UserId,
    string? UserName,
    string? UserAvatar,
    int UserLevel,
    int Rank,
    float Rating) : ILeaderboardEntryData;

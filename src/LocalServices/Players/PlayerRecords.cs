using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Club;
using Nimbral.Common.Exceptions;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.User;

namespace Korvex.LocalServices.Players;

/// <summary>Reads players' public profiles.</summary>
internal static class PlayerRecords
{
    public static UserDto Read(Connection database, BalancingVersion balancing, string id) =>
        database.QueryFirst(
            """
            SELECT id, name, created, rating, value, IFNULL(level, 0), IFNULL(quantity, 0) FROM players
            LEFT JOIN (SELECT player, level, quantity FROM items WHERE item = $2) ON player = number
            WHERE id = $1
            """,
            row => Read(database, balancing, row), id, balancing.Progression.Id.Guid)
        ?? throw KnownErrors.General.NotFound;

    private static UserDto Read(Connection database, BalancingVersion balancing, SqliteDataReader row)
    {
        var id = row.GetString(0);
        var designs = DesignStats.Read(database, balancing, id);
        return new UserDto
        {
            UserId = id,
            UserName = row.GetString(1),
            CreationDate = DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2)).ToFileTime(),
            UserMetadata = new PublicVantorUserMetadata
            {
                ClubRole = ClubRole.None,
                Level = row.GetInt32(5),
                LevelProgression = row.GetInt32(6),
                AllTimeRating = row.GetInt32(3),
                BestRating = row.GetInt32(3),
                PlacementValue = row.GetInt64(4),
                MaxRatingSubmissions = designs.AtMaximum,
                NumberOfSubmissions = designs.Count,
                LastSubmission = designs.Last,
                MostUsedStructure = designs.MostUsed,
            },
        };
    }

    /// <param name="Last">Time of the latest submission, in Unix milliseconds.</param>
    private sealed record DesignStats(long Count, long AtMaximum, long Last, ResourceRef<StructureResource> MostUsed)
    {
        public static DesignStats Read(Connection database, BalancingVersion balancing, string player) =>
            database.QueryFirst(
                """
                SELECT COUNT(designs.number) + deleted_designs, IFNULL(SUM(designs.rating >= $2), 0) + deleted_top_designs,
                    IFNULL(MAX(submitted), 0),
                    (SELECT structure FROM design_structures WHERE player = players.number
                     GROUP BY structure ORDER BY SUM(count) DESC, structure LIMIT 1)
                FROM players LEFT JOIN designs ON player = players.number WHERE id = $1
                """,
                row => new DesignStats(
                    row.GetInt64(0), row.GetInt64(1), row.GetInt64(2),
                    row.IsDBNull(3) ? default : ResourceRef<StructureResource>.Of(row.GetString(3))),
                player, balancing.Challenges.MaximumRating)!;
    }
}

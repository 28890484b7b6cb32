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

/// <summary>Players as everybody may see them.</summary>
internal static class PlayerRecords
{
    public static UserDto Read(Connection database, BalancingVersion balancing, string id) =>
        database.One(
            """
            SELECT id, name, players.created, rating, top_ratings, value, designs, last_design, avatar, level, quantity,
                (SELECT structure FROM used_structures WHERE player = players.number ORDER BY count DESC, structure LIMIT 1)
            FROM players LEFT JOIN items ON player = players.number AND item = $2
            WHERE id = $1
            """,
            Read, id, balancing.Progression.Id.Guid)
        ?? throw KnownErrors.General.NotFound;

    private static UserDto Read(SqliteDataReader row)
    {
        var rating = row.GetInt32(3);
        return new UserDto
        {
            UserId = row.GetString(0),
            UserName = row.GetString(1),
            CreationDate = DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2)).ToFileTime(),
            UserMetadata = new PublicVantorUserMetadata
            {
                ClubRole = ClubRole.None,
                Level = row.IsDBNull(9) ? 0 : row.GetInt32(9),
                LevelProgression = row.IsDBNull(10) ? 0 : row.GetInt32(10),
                AllTimeRating = rating,
                BestRating = rating,
                MaxRatingSubmissions = row.GetInt64(4),
                PlacementValue = row.GetInt64(5),
                NumberOfSubmissions = row.GetInt64(6),
                LastSubmission = row.GetInt64(7),
                Avatar = row.IsDBNull(8) ? null : row.GetString(8),
                MostUsedStructure = row.IsDBNull(11) ? default : ResourceRef<StructureResource>.Of(row.GetString(11)),
            },
        };
    }
}

using Nimbral.Common.User;
using Vantor.Common.User;
using WireClubRole = Nimbral.Common.Club.ClubRole;

namespace Korvex.Vantor.Global.User.Data.Mappers;

/// <summary>Maps the backend's user DTOs to the game's types.</summary>
public static class UserDTOMapper
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(UserDTOMapper));

    public static UserMetaData Map(UserDto userDto, int? nextLevelRequirement)
    {
        var known = userDto.UserMetadata;
        return new UserMetaData(
            userDto.UserName,
            DateTime.FromFileTimeUtc(userDto.CreationDate),
            known?.ClubId,
            known?.ClubName,
            Map(known?.ClubRole ?? WireClubRole.None),
            known?.Level ?? 0,
            known?.LevelProgression ?? 0,
            nextLevelRequirement,
            known is PublicVantorUserMetadata submissions ? Map(submissions) : null);
    }

    public static ClubRole Map(WireClubRole role)
    {
        if (role <= WireClubRole.None) return (ClubRole)role;
        _logger.Error("Unmapped Nimbral ClubRole {0}. Using {1}", role, nameof(ClubRole.None));
        return ClubRole.None;
    }

    private static UsersWithSubmissionsMetaData Map(PublicVantorUserMetadata known) => new(
        known.AllTimeRating, known.Avatar, known.LastSubmission, known.BestRating, known.MaxRatingSubmissions, known.PlacementValue,
        known.NumberOfSubmissions, known.MostUsedStructure);
}

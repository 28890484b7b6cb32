using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.User.Data;

/// <summary>A player's submission statistics. Ratings are in hundredths of a star.</summary>
public readonly record struct UsersWithSubmissionsMetaData(
    int AllTimeRating,
    string? Avatar,
    long LastSubmission,
    long BestRating,
    long FiveStarSubmissionCount,
    long PlacementValue,
    long NumberOfSubmissions,
    ResourceRef<StructureResource> MostUsedStructure)
{
    public const int RATING_STAR_MAX_CAP = 500;

    /// <summary>From 0 to 5.</summary>
    public float GetStarRating() => RatingUtils.ConvertStarRating(AllTimeRating);
}

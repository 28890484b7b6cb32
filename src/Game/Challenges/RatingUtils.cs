using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Utilities;

/// <summary>Converts ratings from hundredths of a star to stars from 0 to 5.</summary>
public static class RatingUtils
{
    private const float RawPerStar = 100f;

    public static float ConvertStarRating(int starRatingRawValue) => ConvertStarRating((double)starRatingRawValue);

    public static float ConvertStarRating(double starRatingRawValue) =>
        Math.Clamp((float)starRatingRawValue, 0f, UsersWithSubmissionsMetaData.RATING_STAR_MAX_CAP) / RawPerStar;

    /// <summary>The stars rounded to the one decimal that results show.</summary>
    public static float RoundedStars(int starRatingRawValue) => (float)Math.Round((double)ConvertStarRating(starRatingRawValue), 1);
}

using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Formats a player's value beside the value at which the next level begins.</summary>
internal static class LevelProgressText
{
    public static string Format(UserMetaData metaData, string separator, UserDataReader users, LocaDataReader texts, ILogger logger)
    {
        if (users.TryGetProgressionInfoForLevel(metaData.Level, out var level))
            return texts.ThousandSeparator(metaData.LevelProgression + level.FromAccountValue) + separator + texts.ThousandSeparator(level.ToToAccountValue);

        logger.Error("users level out of bounds {0}", metaData.Level);
        return $"0{separator}0";
    }
}

using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>Formats a player's value beside the value at which the next level begins. At the last level it stands alone.</summary>
internal static class LevelProgressText
{
    public static string Format(UserMetaData metaData, string separator, UserDataReader users, LocaDataReader texts, ILogger logger)
    {
        if (!users.TryGetProgressionInfoForLevel(metaData.Level, out var level))
        {
            logger.Error("users level out of bounds {0}", metaData.Level);
            return $"0{separator}0";
        }

        var value = texts.ThousandSeparator(metaData.LevelProgression + level.FromAccountValue);
        return level.IsLast ? value : value + separator + texts.ThousandSeparator(level.ToToAccountValue);
    }
}

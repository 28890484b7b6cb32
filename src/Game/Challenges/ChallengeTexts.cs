/*
 * Looks up a challenge's name, description, location and button label in the localization data.
 * Name and description share one text id, told apart by a suffix in Text; the location has an id
 * of its own.
 */
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Utilities.Constants;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.Utils;

/// <summary>The texts that present a challenge. A missing text id is logged as a warning.</summary>
internal static class ChallengeTexts
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(ChallengeTexts));

    /// <summary>
    /// The asterisks mark an internal name that stands in for a missing translation.
    /// </summary>
    public static string NameOf(ChallengeResource challenge, LocaDataReader texts) => Text(challenge, "_Name", $"*{challenge.Name}*", texts);

    public static string DescriptionOf(ChallengeResource challenge, LocaDataReader texts) => Text(challenge, "_Desc", "", texts);

    public static string LocationOf(ChallengeResource challenge, LocaDataReader texts)
    {
        if (!string.IsNullOrEmpty(challenge.LocationLocaId)) return texts.Tr(challenge.LocationLocaId);
        _logger.Warn("Missing LocationLocaId for challenge {0}", challenge.Name);
        return "";
    }

    /// <summary>The text of the button that opens the challenge, which depends on whether a saved design exists.</summary>
    public static string EnterLabelOf(ResourceRef<ChallengeResource> challenge, LocaDataReader texts) =>
        texts.Tr(HasSavedDesign(challenge) ? "Home_Continue" : "Home_Build");

    /// <summary>
    /// Asks the disk on each call, so the label follows a design saved or deleted since the last
    /// one.
    /// </summary>
    public static bool HasSavedDesign(ResourceRef<ChallengeResource> challenge) =>
        File.Exists(Machine.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(challenge)));

    private static string Text(ChallengeResource challenge, string suffix, string fallback, LocaDataReader texts)
    {
        // An id of "Castle" with suffix "_Name" looks up "Castle_Name". The fallback goes along to
        // Tr and is also what a challenge without an id gets.
        if (!string.IsNullOrEmpty(challenge.LocaId)) return texts.Tr(challenge.LocaId + suffix, fallback);
        _logger.Warn("Missing LocaId for challenge {0}", challenge.Name);
        return fallback;
    }
}

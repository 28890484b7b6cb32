/*
 * Builds a challenge's display texts from its text ids through the cached loca reader. The two ids
 * are handled separately, so a missing one costs only its own texts and a warning.
 */
using Korvex.Library.Logging;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions;

/// <summary>The texts of a challenge that the diorama view and the result panel both show.</summary>
internal readonly record struct SubmissionChallengeInfo(string Name, string Description, string Location)
{
    /// <summary>Warns about missing text ids.</summary>
    public static SubmissionChallengeInfo Of(ChallengeResource challenge, ILogger logger)
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        // Starting values that stay where an id is missing: a challenge named Harbor without a
        // LocaId is shown as *Harbor* with an empty description.
        var info = new SubmissionChallengeInfo($"*{challenge.Name}*", "", "");
        if (challenge.LocaId is { } id) info = info with { Name = texts.Tr($"{id}_Name", info.Name), Description = texts.Tr($"{id}_Desc", "") };
        else logger.Warn("Missing LocaId for challenge {0}", challenge.Name);
        if (challenge.LocationLocaId is { } location) info = info with { Location = texts.Tr(location) };
        else logger.Warn("Missing LocationLocaId for challenge {0}", challenge.Name);
        return info;
    }
}

using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Data;

/// <summary>Saves the design when the player leaves the building area, and reports a failure without keeping them there.</summary>
public static class LeavingExtensions
{
    /// <summary>Saves the design. If that fails a toast is shown, and the player can still leave.</summary>
    public static void PersistBeforeLeaving(this IChallengeSaveGameService saves, IErrorsService errors)
    {
        try
        {
            saves.PersistCurrentChallengeData();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            var texts = DataReaders.Cache.Require<LocaDataReader>();
            errors.ShowToast(texts.Tr("ChallengeSave_Failed", "Your design could not be saved"), texts.Tr("ChallengeSave_Failed_Text"));
        }
    }
}

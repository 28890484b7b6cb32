using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Data;

/// <inheritdoc/>
public sealed class ChallengeSaveGameService(RuntimeDataCache runtimeDataCache) : IChallengeSaveGameService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ChallengeSaveGameService>();

    private readonly RuntimeDataCache _runtimeDataCache = runtimeDataCache;
    private readonly ChallengesDataReader _challengesDataReader = DataReaders.Cache.Require<ChallengesDataReader>();
    private readonly int _resetCountAtStart = ChallengeSaveGameUtils.ResetCount;

    private bool _isLoaded;

    /// <summary>The design as it was last saved, submitted or discarded, or the unchanged start of the challenge.</summary>
    private string? _settledDesign;

    /// <summary>
    /// Call this when the area has loaded, because loading completes the data. A start that has no save needs none until something is
    /// built; a save would hide later edits of the challenge.
    /// </summary>
    public void OnAreaLoaded()
    {
        _isLoaded = true;
        if (_challengesDataReader.GetCurrentChallenge() is { } challenge
            && !File.Exists(Machine.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(challenge.ResourceRef)))) SettleDesign();
    }

    public void PersistCurrentChallengeData()
    {
        if (_challengesDataReader.GetCurrentChallenge() is not { } challenge)
        {
            _logger.Error("Could not save challenge - current challenge could not be determined");
            return;
        }

        if (challenge.ResourceRef == BalancingConstants.DefaultChallengeBalancingRef)
        {
            _logger.Info("Skipping saving sandbox content");
            return;
        }

        if (!EditorPrefPersistence.GetBool(EditorPrefKeys.SAVE_CHALLENGE, true))
        {
            _logger.Info("Skipping saving due to editor pref settings");
            return;
        }

        var path = ProjectPaths.GetChallengeSavePath(challenge.ResourceRef);
        _logger.Info("Persist data for challenge at {0}", path);
        _runtimeDataCache.PersistModel<CoreDataModel>(path);
    }

    /// <summary>
    /// Saves the open design if it has changed since it was last saved, submitted or discarded. File errors propagate to the caller.
    /// </summary>
    public void PersistUnfinishedDesign()
    {
        if (!_isLoaded || !_runtimeDataCache.Contains<CoreDataModel>() || _resetCountAtStart != ChallengeSaveGameUtils.ResetCount) return;
        var design = _runtimeDataCache.SerializeModelToString<CoreDataModel>();
        if (_settledDesign == design) return;
        PersistCurrentChallengeData();
        _settledDesign = design;
    }

    public void WipeCurrentChallengeData()
    {
        SettleDesign();
        if (_challengesDataReader.GetCurrentChallenge() is not { } challenge)
        {
            _logger.Error("Could not remove challenge save file - current challenge was not found");
            return;
        }

        var path = ProjectPaths.GetChallengeSavePath(challenge.ResourceRef);
        var fullPath = Machine.Folders.InPersistent(path);
        if (File.Exists(fullPath))
        {
            File.Delete(fullPath);
            _logger.Info("Deleted challenge save file at {0}", path);
        }
        else
        {
            _logger.Info("No save file to delete found for challenge at {0}", path);
        }

        SentDesigns.Remove(challenge.ResourceRef);
    }

    private void SettleDesign()
    {
        if (_runtimeDataCache.Contains<CoreDataModel>()) _settledDesign = _runtimeDataCache.SerializeModelToString<CoreDataModel>();
    }
}

/*
 * Provides the data model for the challenge being played. LoadChallengeSetup finds the current
 * challenge, keeps it in a field and loads its setup asset. LoadModel uses that challenge to find
 * the save; without one it has the base class build a new model, which calls back into
 * GetScenarioDataModel for the map. LoadModel depends on a successful load, since only that
 * guarantees that the challenge is set.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.Model;
using Korvex.Vantor.Utilities.Constants;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Resumes the player's design for the current challenge, or starts a new one.</summary>
public sealed class CreateGameCoreModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError)
    : CreateCoreModelStep(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    private ChallengeData? _challenge;

    protected override async Task<ChallengeSetupSettings?> LoadChallengeSetup()
    {
        _challenge = DataReaders.Cache.Get<ChallengesDataReader>()?.GetCurrentChallenge();
        // Covers a missing reader, no current challenge and a reference that does not resolve.
        // Each returns null, which fails the step.
        if (_challenge?.ResourceRef.GetNull() is not { } resource)
        {
            Logger.Error("Could not find ChallengeResource for current challenge '{0}'", _challenge?.ResourceRef.ToString() ?? "");
            return null;
        }

        var key = resource.ChallengeSetup.AssetId;
        var setup = await Assets.LoadAssetAsync<ChallengeSetupSettings>(key);
        if (setup is null) Logger.Error("Could not find challenge setup for {0}", key);
        return setup;
    }

    /// <summary>
    /// Challenge content is used if it has any characters; at length 0 the map content is
    /// deserialized instead.
    /// </summary>
    protected override PersistentMapDataModel? GetScenarioDataModel(ChallengeSetupSettings challengeSetupSettings) =>
        SerializationUtils.DeserializeFromString<ChallengeMapDataModel>(challengeSetupSettings.ChallengeContentJson.Length > 0
            ? challengeSetupSettings.ChallengeContentJson
            : challengeSetupSettings.MapContentJson);

    protected override void LoadModel(RuntimeDataCache runtimeDataCache)
    {
        var path = ProjectPaths.GetChallengeSavePath(_challenge!.ResourceRef);
        // A saved design is used as found. The setup has been loaded in either case, but its
        // content only goes into a new model.
        if (!runtimeDataCache.TryLoadModel<CoreDataModel>(path, out var model)) runtimeDataCache.Add(model = CreateCoreUserDataModel());
        // Replaced for saved and new models alike, so every entry starts with UserSpace as the
        // source. Roads can be edited in both spaces, while structures and deletion are limited to
        // UserSpace.
        model!.PlacementSourceModel = new TransientDomainModel<PlacementSourceTransientModel>(new PlacementSourceTransientModel
        {
            CurrentSource = PlacementSource.UserSpace,
            CanEditRoads = PlacementSource.UserSpace | PlacementSource.ChallengeSpace,
            CanEditStructures = PlacementSource.UserSpace,
            CanDelete = PlacementSource.UserSpace,
        });
    }
}

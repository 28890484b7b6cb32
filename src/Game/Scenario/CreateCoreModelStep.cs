/*
 * Turns a challenge's setup into a fresh design model. Load keeps the setup in a field that
 * CreateCoreUserDataModel reads, so a subclass may call the latter only after Load has returned
 * true. Subclasses decide where the setup comes from and which map content is taken from it.
 */
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates a design's data model from a challenge's setup.</summary>
public abstract class CreateCoreModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    Library.Component.TaskDependency.Task.SuccessCallback? onSuccess,
    Library.Component.TaskDependency.Task.ErrorCallback? onError)
    : CreateAreaModelStep<CoreDataModel>(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    private ChallengeSetupSettings? _challengeSetupSettings;

    protected override async Task<bool> Load()
    {
        _challengeSetupSettings = await LoadChallengeSetup();
        return _challengeSetupSettings is not null;
    }

    /// <summary>Returning null fails the step.</summary>
    protected abstract Task<ChallengeSetupSettings?> LoadChallengeSetup();

    /// <summary>The map's initial content; null for an empty map.</summary>
    protected abstract PersistentMapDataModel? GetScenarioDataModel(ChallengeSetupSettings challengeSetupSettings);

    protected CoreDataModel CreateCoreUserDataModel()
    {
        var model = new CoreDataModel();
        // Merged into the persistent part that the new model already has; for an empty map, null
        // is passed on.
        model.MapData.PersistentModel.Merge(GetScenarioDataModel(_challengeSetupSettings!));
        // True when the setup has challenge content, the same test by which
        // CreateGameCoreModelStep prefers that content to the map content.
        model.MapData.TransientModel.RoadTransientModel.RoadSubscenesMapDataFormat =
            _challengeSetupSettings!.ChallengeContentJson.Length > 0;
        return model;
    }
}
